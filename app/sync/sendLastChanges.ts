import { pause } from "../core/async/pause";
import { onError } from "../core/logging";
import { dbManager } from "../database";
import { prepareSyncOrder, syncUp } from "./engine/syncUp";

const PATIENCE = 10_000;

/** Until nothing is left: more may be entered, or a photo may arrive, while the rows before it are on their way. */
const send = async (): Promise<boolean> => {
  const { write } = dbManager.connections;
  const [events, files] = write.getRepositories("DirtyEvent", "File");
  await prepareSyncOrder(write);
  for (;;) {
    // Asked before the marks: a photo that arrives in between has one, which says where it lies.
    const photos = await files.getUploadsPending();
    const marks = await events.getOrderedDirtyEvents();
    if (marks.length === 0) return photos.length === 0;
    await syncUp(write, marks);
  }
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
