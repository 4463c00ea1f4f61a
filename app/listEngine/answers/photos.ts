import { FILE_TYPES } from "../../core/constants";
import { getId } from "../../core/globalId";
import type { Connection } from "../../database";
import type { Keep, StoredMedia } from "../../database/withCapturedFiles";

/** A new photo, one that replaces another, or one that is deleted. */
export interface PhotoChange {
  /** Paths of the photo and its thumbnail. */
  readonly photoPath?: string | null;
  readonly thumbnailPath?: string | null;
  /** Global id of the photo that is replaced or deleted. */
  readonly resultId?: string | null;
  readonly deleted?: boolean | null;
}

interface PhotosToChange {
  readonly known: readonly string[];
  readonly changes: readonly PhotoChange[];
  readonly itemResultId: string;
}

interface ChangedPhotos {
  readonly ids: readonly string[];
  /**
   * The photos whose rows are on this device. Others may still come, since tables are downloaded one after the other.
   */
  readonly files: readonly StoredMedia[];
}

/** The photos of an answer after the change. */
export async function changePhotos(
  connection: Connection,
  { known, changes, itemResultId }: PhotosToChange,
  keep: Keep,
): Promise<ChangedPhotos> {
  const gone = new Set(changes.map(({ resultId }) => getId(resultId)));
  const added: StoredMedia[] = [];
  for (const { photoPath, thumbnailPath, deleted } of changes)
    if (photoPath && !deleted)
      added.push(
        await keep({
          path: photoPath,
          thumbnailPath,
          type: FILE_TYPES.ITEM_RESULT,
          values: { itemResultId },
        }),
      );
  const kept = known.filter((id) => !gone.has(id));
  return {
    ids: [...kept, ...added.map(({ id }) => id)],
    files: [...(await readPhotos(connection, kept)), ...added],
  };
}

export async function readPhotos(
  connection: Connection,
  ids: readonly string[],
): Promise<readonly StoredMedia[]> {
  if (ids.length === 0) return [];
  const files = connection.getRepository("File");
  const rows = await files.find({ where: { id: { in: ids } } });
  const thumbnails = await files.find({
    where: { id: { in: rows.flatMap(({ thumbId }) => thumbId ?? []) } },
  });
  return rows.map((file) => ({
    ...file,
    thumbnail: thumbnails.find(({ id }) => id === file.thumbId) ?? null,
  }));
}
