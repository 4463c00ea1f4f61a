import { onError } from "../core/logging";
import { dispatchAction, getState } from "../core/store/bridge";
import { dbManager } from "../database";
import { tablesGoingUp } from "../database/entities";
import { selectStoredLocations } from "../state/auth/storedLocations";
import { updateDirtyEventCount } from "../state/syncInfo";
import { FileUploadStatus, selectUploads } from "./state/fileUpload";

/** What would be lost with the data of a location, since its server does not have it. */
export interface Unsent {
  /** Something waits for its turn or for a connection. */
  readonly isWaiting: boolean;
  /** Files that were tried in vain. Some of them never go, so that nobody can wait for them. */
  readonly failedFiles: number;
}

/** Of the open location, from its database. What the store knows is as old as the last upload. */
export const readUnsent = async (): Promise<Unsent> => {
  const [events, fileRows] = dbManager.connections.read.getRepositories("DirtyEvent", "File");
  // Files first: one that arrives in between marks its row, which says where it lies.
  const files = await fileRows.getUploadsPending();
  const changes = await events.countEnteredChanges();
  await dispatchAction(updateDirtyEventCount(changes));
  const queue = await getState(selectUploads);
  const failed = files.filter(({ id }) => queue.get(id)?.status === FileUploadStatus.Error);
  return { isWaiting: changes > 0 || files.length > failed.length, failedFiles: failed.length };
};

/** A device notes itself at every start, and nobody misses that at a location that it leaves. */
const OF_PEOPLE = tablesGoingUp.filter((table) => !["Device", "PhysicalDevice"].includes(table));

/** Whether its people would miss something of a location, also of one that is not open. What cannot be read may hold it. */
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

/** The same of all locations that the device is connected to. */
export const checkHasUnsent = async (): Promise<boolean> => {
  for (const { locationId } of await getState(selectStoredLocations))
    if (await checkHasUnsentAt(locationId)) return true;
  return false;
};
