import { removePhotos } from "../../components/photo/removePhotos";
import { getResizedImage } from "../../components/photo/resize";
import { getId } from "../../core/globalId";
import { logLists } from "../../core/logging";
import { dbManager } from "../../database";
import type { PhotoChange } from "../../listEngine/answers/photos";
import type { FileUpload } from "../../sync/state/fileUpload";
import type { ChangedItem, ItemChanges, SavedItemResult } from "./types";

/**
 * Writes a change with its new photos made smaller. The original pictures are deleted only afterwards, so that a failed
 * or interrupted write can be tried again. Gives how many photos could not be read and were left out.
 */
export async function writeWithPhotos(
  changes: ItemChanges,
  write: (changes: ItemChanges) => Promise<void>,
): Promise<number> {
  const taken = changes.photos?.flatMap(({ photoPath }) => photoPath ?? []) ?? [];
  if (taken.length === 0) {
    await write(changes);
    return 0;
  }
  const photos: PhotoChange[] = [];
  const made: string[] = [];
  const errors: unknown[] = [];
  // One by one: a full picture takes much of a tablet's memory.
  for (const photo of changes.photos ?? [])
    try {
      const resized = photo.photoPath ? await getResizedImage(photo.photoPath) : null;
      const [photoPath, thumbnailPath] = [resized?.full.path, resized?.thumbnail.path];
      photos.push({ ...photo, photoPath, thumbnailPath });
      made.push(...[photoPath, thumbnailPath].flatMap((path) => path ?? []));
    } catch (error) {
      logLists.error("PHOTO_NOT_SHRUNK", error);
      errors.push(error);
    }
  if (photos.length === 0) throw errors[0];
  try {
    await write({ ...changes, photos });
  } catch (error) {
    await removePhotos(made);
    throw error;
  }
  await removePhotos(taken);
  return errors.length;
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
