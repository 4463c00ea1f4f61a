import { logGeneral } from "../../core/logging";
import { files } from "../../platform/files";

/** Takes files away that nobody wants any more. */
export const removePhotos = async (paths: readonly string[]): Promise<void> => {
  try {
    for (const path of paths) await files.remove(path);
  } catch (error) {
    logGeneral.error("PHOTO_NOT_REMOVED", error);
  }
};
