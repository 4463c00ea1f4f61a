import { removePhotos } from "../../components/photo/removePhotos";
import { getResizedImage } from "../../components/photo/resize";
import { getId } from "../../core/globalId";
import { logLists } from "../../core/logging";
import { dbManager } from "../../database";
import type { PhotoChange } from "../../listEngine/answers/photos";
import { files } from "../../platform/files";
import { pictures } from "../../platform/pictures";
import type { FileUpload } from "../../sync/state/fileUpload";
import type { ChangedItem, ItemChanges, SavedItemResult } from "./types";

/** The files to save of a photo, or null when it is none that this device can read, now or later. */
async function shrink(path: string): Promise<readonly string[] | null> {
  try {
    const { full, thumbnail } = await getResizedImage(path);
    return [full.path, thumbnail.path];
  } catch (error) {
    // It is gone if the page ended between saving it and noting that.
    if ((await files.exists(path)) && (await pictures.canRead(path))) throw error;
    logLists.error("PHOTO_NOT_READ", error);
    return null;
  }
}

/**
 * Writes a change with its new photos made smaller. The original pictures are deleted only afterwards, so that a failed
 * or interrupted write can be tried again. Gives how many photos could not be read and were left out.
 */
export async function writeWithPhotos(
  changes: ItemChanges,
  write: (changes: ItemChanges) => Promise<void>,
): Promise<number> {
  const given = changes.photos ?? [];
  const taken = given.flatMap(({ photoPath }) => photoPath ?? []);
  if (taken.length === 0) {
    await write(changes);
    return 0;
  }
  const photos: PhotoChange[] = [];
  const made: string[] = [];
  try {
    // One by one: a full picture takes much of a tablet's memory.
    for (const photo of given) {
      const shrunk = photo.photoPath ? await shrink(photo.photoPath) : [];
      if (!shrunk) continue;
      const [photoPath, thumbnailPath] = shrunk;
      photos.push({ ...photo, photoPath, thumbnailPath });
      made.push(...shrunk);
    }
    if (photos.length > 0) await write({ ...changes, photos });
  } catch (error) {
    await removePhotos(made);
    throw error;
  }
  await removePhotos(taken);
  return given.length - photos.length;
}

/** The database rows of the photos that a change has added, and of their thumbnails. */
export async function readNewFiles(
  { resultCompanyFiles: known }: ChangedItem,
  saved: SavedItemResult | undefined,
): Promise<readonly FileUpload[]> {
  const added = (saved?.resultCompanyFiles ?? []).filter(({ id }) => !known?.some((file) => file.id === id));
  const ids = added.flatMap(({ id, thumbnail }) => [getId(id) ?? [], getId(thumbnail?.id) ?? []].flat());
  if (ids.length === 0) return [];
  return dbManager.connections.read.getRepository("File").find({ where: { id: { in: ids } } });
}
