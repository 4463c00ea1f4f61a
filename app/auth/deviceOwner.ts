import { getState } from "../core/store/bridge";
import { dbManager } from "../database";
import { selectDevicePersonId } from "../state/auth/deviceAuth";

/**
 * By the id of their account, or their own: some servers don't tell them apart. Somebody who left and came back can have two
 * rows.
 */
const ownerQuery = "SELECT id, active FROM Person WHERE ? IN (userId, id) ORDER BY active = 0 LIMIT 1";

interface Owner {
  /** Database id. */
  readonly id: string;
  readonly hasLeft: boolean;
}

/** The person to whom this device belongs. Null for a shared device, and while the location doesn't know them. */
export const findOwner = async (): Promise<Owner | null> => {
  const ownerId = await getState(selectDevicePersonId);
  if (!ownerId) return null;
  const [owner] = await dbManager.runReadQuery(ownerQuery, [ownerId]);
  return owner ? { id: String(owner.id), hasLeft: owner.active === 0 } : null;
};

/**
 * Whether this device belongs to somebody who has left the location. Only an inactive row counts: a missing one may come
 * back, for example after a new download.
 */
export const hasOwnerLeft = async (): Promise<boolean> => (await findOwner())?.hasLeft ?? false;
