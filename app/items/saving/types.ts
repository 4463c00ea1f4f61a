import type { ItemChangePayload } from "../../listEngine/answers/fieldsBuilder";
import type { isBlockingConditionalDisplayTrigger } from "../../listEngine/items";
import type { getTexts } from "../../listEngine/kit/texts";
import type { updateItemResultsMutation$data } from "./__generated__/updateItemResultsMutation.graphql";

/** A new answer to one item, with only the fields that change. Without a value the answer is cleared. */
export interface ItemChanges extends Omit<ItemChangePayload, "itemId"> {
  /** Thumbnail of a single photo, shown before the photo is stored. */
  readonly thumbnailPath?: string;
  /** Shows chosen records and the completion only after the answer is written. */
  readonly forceMutation?: boolean;
  /** Global id of the person who gave the answer. Somebody else may try again to save it. */
  readonly personId?: string;
}

type Payload = NonNullable<updateItemResultsMutation$data["updateListInstanceFromItemResultsChange"]>;
type SavedFields = NonNullable<Payload["itemResults"]>[number];
/** An item after it was written. Items of work orders lack some of the fields. */
export type SavedItemResult = Pick<SavedFields, "id"> & Partial<SavedFields>;

export interface CommitOptions {
  /** Called after the write, with the changed item first and then those that changed with it. */
  readonly onCompleted?: (itemResults: readonly SavedItemResult[]) => void;
  /** Called when the person gave up the change at a question before the write, such as the sign-in or the reason. */
  readonly onAuditCancelled?: () => void;
}

/** Takes a new answer to one item. It is shown at once; `unsavedAnswers` knows whether it was written. */
export type CommitChange = (changes: ItemChanges, options?: CommitOptions) => void;

type ConditionalItems = Parameters<typeof isBlockingConditionalDisplayTrigger>[0];

/** The item whose answer changes, with what the questions before that need. */
export interface ChangedItem extends ConditionalItems {
  readonly id: string;
  /** The person who gave the present answer. */
  readonly person?: { readonly id: string } | null;
  /** The photos of the present answer. */
  readonly resultCompanyFiles?: readonly { readonly id: string }[] | null;
  readonly itemTemplate?: {
    readonly type?: string | null;
    readonly text?: string | null;
    readonly localizedTexts?: Parameters<typeof getTexts>[1];
  } | null;
}

/** Saves a change of any item of the shown list. */
export type OnItemValueChange = (
  itemResult: ChangedItem,
  changes: ItemChanges,
  options?: CommitOptions,
) => void;
