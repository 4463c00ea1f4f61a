import { pause } from "../core/async/pause";
import { onError } from "../core/logging";
import { dbManager } from "../database";
import { chooseNext, isCausedByRows } from "./engine/blockedRows";
import { prepareSyncOrder, syncUp } from "./engine/syncUp";

const PATIENCE = 10_000;

/** Repeats until nothing is left: changes may be made, and photos may arrive, while earlier rows are sent. */
const send = async (): Promise<boolean> => {
  const { write } = dbManager.connections;
  const [events, files] = write.getRepositories("DirtyEvent", "File");
  await prepareSyncOrder(write);
  for (;;) {
    // Read before the marks: a photo that arrives in between leaves a mark, because its row then says where it is
    // stored.
    const photos = await files.getUploadsPending();
    const marks = await events.getOrderedDirtyEvents();
    if (marks.length === 0) return photos.length === 0;
    try {
      await syncUp(write, marks);
    } catch (error) {
      const others = chooseNext(marks);
      if (!isCausedByRows(error) || others.length === marks.length) throw error;
      await syncUp(write, others);
    }
  }
};

/**
 * Sends everything before the device loses its data or the server closes a list. Gives whether all changes and photos
 * have arrived within `patience`, in milliseconds.
 */
export const sendLastChanges = async (patience = PATIENCE): Promise<boolean> => {
  try {
    return await Promise.race([send(), pause(patience).then(() => false)]);
  } catch (error) {
    onError("LAST_CHANGES_NOT_SENT", error);
    return false;
  }
};
