import { getState } from "../core/store/bridge";
import { dbManager } from "../database";
import { selectDevicePersonId } from "../state/auth/deviceAuth";

/**
 * Whether this device belongs to somebody who has left the location. Only an inactive row counts: a missing one may come
 * back, for example after a new download.
 */
export const hasOwnerLeft = async (): Promise<boolean> => {
  const ownerId = await getState(selectDevicePersonId);
  if (!ownerId) return false;
  const left = await dbManager.runReadQuery("SELECT id FROM Person WHERE id = ? AND active = 0", [ownerId]);
  return left.length > 0;
};
