import { onError } from "../core/logging";
import { dispatchAction, getState } from "../core/store/bridge";
import { dbManager } from "../database";
import { tablesGoingUp } from "../database/entities";
import { selectStoredLocations } from "../state/auth/storedLocations";
import { updateDirtyEventCount } from "../state/syncInfo";
import { FileUploadStatus, selectUploads } from "./state/fileUpload";

/** Changes that only this device has, and that would be lost with a location's data. */
export interface Unsent {
  /** Some changes wait for their turn or for a connection. */
  readonly isWaiting: boolean;
  /** How many files could not be sent. Some never can, so nobody should wait for them. */
  readonly failedFiles: number;
}

/** Counts the changes of the open location that the server doesn't have, for whoever reads their number in the store. */
export const countChanges = async (): Promise<number> => {
  const changes = await dbManager.connections.read.getRepository("DirtyEvent").countEnteredChanges();
  await dispatchAction(updateDirtyEventCount(changes));
  return changes;
};

/** Looks into the open location's database, since the store may be some seconds behind. */
export const readUnsent = async (): Promise<Unsent> => {
  // Files first: one that arrives in between leaves a mark, because its row then says where it is stored.
  const files = await dbManager.connections.read.getRepository("File").getUploadsPending();
  const changes = await countChanges();
  const queue = await getState(selectUploads);
  const failed = files.filter(({ id }) => queue.get(id)?.status === FileUploadStatus.Error);
  return { isWaiting: changes > 0 || files.length > failed.length, failedFiles: failed.length };
};

/** The device changes its own rows at every start, and nobody would miss those. */
const OF_PEOPLE = tablesGoingUp.filter((table) => !["Device", "PhysicalDevice"].includes(table));

/**
 * Whether changes of people would be lost with a location's data, also when it isn't the open one. True if that can't
 * be read.
 */
export const checkHasUnsentAt = async (locationId: string): Promise<boolean> => {
  try {
    const hasUnsent = await dbManager.withConnection(locationId, async (connection) => {
      const [events, files] = connection.getRepositories("DirtyEvent", "File");
      const changes = await events.countEnteredChanges(OF_PEOPLE);
      return changes > 0 || (await files.getUploadsPending()).length > 0;
    });
    return hasUnsent ?? false;
  } catch (error) {
    onError("UNSENT_CHANGES_NOT_COUNTED", error, { locationId });
    return true;
  }
};

/** Whether any location on this device has such changes. */
export const checkHasUnsent = async (): Promise<boolean> => {
  for (const { locationId } of await getState(selectStoredLocations))
    if (await checkHasUnsentAt(locationId)) return true;
  return false;
};
