import type { Connection } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import type { StoredMedia } from "../../database/withCapturedFiles";
import { readPhotos } from "./photos";
import type { ItemState } from "./readItemState";

export interface SplitValues {
  /** The rows of the answer itself. */
  readonly values: ItemState["values"];
  /** The photos beside it, with their rows. */
  readonly photos: readonly StoredMedia[];
  readonly photoValues: ItemState["values"];
}

/**
 * Photos can be added to items of every kind. Beside an answer that is none itself they come and go alone: neither takes
 * the place of the other.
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
