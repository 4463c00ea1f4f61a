import { pause } from "../core/async/pause";
import { onError } from "../core/logging";
import { dbManager } from "../database";
import { prepareSyncOrder, syncUp } from "./engine/syncUp";

const PATIENCE = 10_000;

const send = async (): Promise<boolean> => {
  const { write } = dbManager.connections;
  await prepareSyncOrder(write);
  const marks = await write.getRepository("DirtyEvent").getOrderedDirtyEvents();
  if (marks.length > 0) await syncUp(write, marks);
  return (await write.getRepository("File").getUploadsPending()).length === 0;
};

/**
 * Before the device loses its data, or the server closes a list. Says whether all that was entered on the device has gone
 * up, photos too.
 */
export const sendLastChanges = async (): Promise<boolean> => {
  try {
    return await Promise.race([send(), pause(PATIENCE).then(() => false)]);
  } catch (error) {
    onError("LAST_CHANGES_NOT_SENT", error);
    return false;
  }
};
