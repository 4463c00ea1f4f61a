import type { Connection } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import type { StoredMedia } from "../../database/withCapturedFiles";
import { readPhotos } from "./photos";
import type { ItemState } from "./readItemState";

export interface SplitValues {
  /** Rows of the answer itself. */
  readonly values: ItemState["values"];
  /** Photos that were added to the answer, with their rows. */
  readonly photos: readonly StoredMedia[];
  readonly photoValues: ItemState["values"];
}

/**
 * Separates an answer's values from the photos that were added to it. Both are stored in the same way, but change
 * without replacing each other.
 */
export async function splitPhotos(
  connection: Connection,
  { itemTemplate, values }: Pick<ItemState, "itemTemplate" | "values">,
): Promise<SplitValues> {
  if (itemTemplate.type === ItemType.Photo || !itemTemplate.allowGalleryImage)
    return { values, photos: [], photoValues: [] };
  const photos = await readPhotos(
    connection,
    values.flatMap(({ resultId }) => resultId ?? []),
  );
  const isPhoto = ({ resultId }: ItemState["values"][number]) => photos.some(({ id }) => id === resultId);
  return {
    values: values.filter((value) => !isPhoto(value)),
    photos,
    photoValues: values.filter(isPhoto),
  };
}
