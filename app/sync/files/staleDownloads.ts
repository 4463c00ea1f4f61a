/*
 * Finds uploaded photos whose time on the device is over, deletes each file and then clears its
 * row.
 */
import { FILE_TYPES, LEAVES_DEVICE } from "../../core/constants";
import { onError } from "../../core/logging";
import { getState } from "../../core/store/bridge";
import { ONE_DAY_IN_SECONDS } from "../../core/time";
import { dbManager } from "../../database";
import { getFullPath } from "../../database/paths";
import { clock } from "../../platform/clock";
import { files } from "../../platform/files";
import { selectLocationId } from "../../state/auth/deviceAuth";

const DAY = ONE_DAY_IN_SECONDS * 1000;
const DAYS_OF_THUMBNAILS = 30;
const DAYS_OF_PHOTOS = 3;

const names = Object.keys(FILE_TYPES) as readonly (keyof typeof FILE_TYPES)[];
/**
 * Only types marked in `LEAVES_DEVICE` are ever selected; their numbers go straight into the SQL.
 */
const leavingTypes = names.filter((name) => LEAVES_DEVICE[name]).map((name) => FILE_TYPES[name]);

/**
 * The first parameter is the limit for thumbnails, the second for photos. A null `isThumb` or
 * `downloaded` matches neither branch, so such a file stays.
 */
const selectOldFiles = `SELECT id, local FROM File
  WHERE uploaded = 1 AND local IS NOT NULL AND type IN (${leavingTypes.join(", ")})
    AND ((isThumb = 1 AND downloaded < ?) OR (isThumb = 0 AND downloaded < ?))`;

/**
 * Deletes photos from the device some days after they were taken or downloaded. The server has them all, so a screen
 * can download them again.
 */
export const clearStaleDownloads = async (): Promise<void> => {
  try {
    const locationId = (await getState(selectLocationId)) ?? "";
    const now = clock.now();
    const old = await dbManager.runReadQuery(selectOldFiles, [
      now - DAYS_OF_THUMBNAILS * DAY,
      now - DAYS_OF_PHOTOS * DAY,
    ]);
    // The file goes before the row is cleared. If the run stops between the two, `local` is still
    // set and the next run selects the row again.
    for (const { id = null, local } of old) {
      await files.remove(getFullPath(String(local), locationId));
      await dbManager.runWriteQuery("UPDATE File SET downloaded = 0, local = NULL WHERE id = ?", [id]);
    }
  } catch (error) {
    // The first failure ends the loop; the remaining files wait for the next run.
    onError("remove files error", error);
  }
};
