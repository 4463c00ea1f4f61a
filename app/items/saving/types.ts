import type { ItemChangePayload } from "../../listEngine/answers/fieldsBuilder";
import type { isBlockingConditionalDisplayTrigger } from "../../listEngine/items";
import type { updateItemResultsMutation$data } from "./__generated__/updateItemResultsMutation.graphql";

/** A new answer to one item. Only the fields that change are there; without any value the answer is taken back. */
export interface ItemChanges extends Omit<ItemChangePayload, "itemId"> {
  /** The small picture of a single photo, shown before the photo is stored. */
  readonly thumbnailPath?: string;
  /** Leaves links and completion as they are until the answer is written. */
  readonly forceMutation?: boolean;
  /** Global id of whoever gave the answer, once it was tried to save it. Somebody else may try again. */
  readonly personId?: string;
}

type Payload = NonNullable<updateItemResultsMutation$data["updateListInstanceFromItemResultsChange"]>;
type SavedFields = NonNullable<Payload["itemResults"]>[number];
/** An item as it is after the write. Those of work orders lack what only lists have. */
export type SavedItemResult = Pick<SavedFields, "id"> & Partial<SavedFields>;

export interface CommitOptions {
  /** After the write. The changed item comes first, then those that changed with it. */
  readonly onCompleted?: (itemResults: readonly SavedItemResult[]) => void;
  /** The person gave the change up at one of the questions before the write: sign-in, conditions, reason. */
  readonly onAuditCancelled?: () => void;
}

/** Reports a new answer of one item. It shows at once; whether it was written is in `unsavedAnswers`. */
export type CommitChange = (changes: ItemChanges, options?: CommitOptions) => void;

type ConditionalItems = Parameters<typeof isBlockingConditionalDisplayTrigger>[0];

/** The item whose answer changes, with what is asked of the person before. */
export interface ChangedItem extends ConditionalItems {
  readonly id: string;
  /** Who gave the present answer. */
  readonly person?: { readonly id: string } | null;
  /** The photos that it has. */
  readonly resultCompanyFiles?: readonly { readonly id: string }[] | null;
  readonly itemTemplate?: { readonly type?: string | null } | null;
}

/** Saves a change of any item of the list that is shown. */
export type OnItemValueChange = (
  itemResult: ChangedItem,
  changes: ItemChanges,
  options?: CommitOptions,
) => void;
