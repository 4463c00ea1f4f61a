import { logLists } from "../../../core/logging";
import { newId } from "../../../core/uuid";
import { files } from "../../../platform/files";
import { pictures } from "../../../platform/pictures";

const FULL_IMAGE_SIZE = 1000;
const THUMBNAIL_SIZE = 150;
const IMAGE_QUALITY = 100;

export interface ShrunkPhoto {
  readonly photoPath: string;
  readonly thumbnailPath: string;
}

async function shrink(path: string): Promise<ShrunkPhoto | null> {
  try {
    const outputs = [FULL_IMAGE_SIZE, THUMBNAIL_SIZE].map((size) => ({
      width: size,
      height: size,
      filename: newId(),
    }));
    const [photoPath = "", thumbnailPath = ""] = await pictures.fit(path, outputs, IMAGE_QUALITY / 100);
    return { photoPath, thumbnailPath };
  } catch (error) {
    logLists.error("PHOTO_NOT_SHRUNK", error);
    return null;
  }
}

/** Makes the two files of each photo, in their order. What could not be read stays behind, under its path. */
export async function shrinkPhotos(
  paths: readonly string[],
): Promise<{ readonly photos: readonly ShrunkPhoto[]; readonly failed: readonly string[] }> {
  const photos: ShrunkPhoto[] = [];
  const failed: string[] = [];
  // One by one: a full picture takes much of a tablet's memory.
  for (const path of paths) {
    const photo = await shrink(path);
    if (!photo) {
      failed.push(path);
      continue;
    }
    photos.push(photo);
    await files.remove(path).catch((error: unknown) => logLists.error("PHOTO_NOT_REMOVED", error));
  }
  return { photos, failed };
}
