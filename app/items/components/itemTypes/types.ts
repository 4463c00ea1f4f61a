import type { ComponentType } from "react";
import type { CommitChange } from "../../saving/types";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";

/**
 * What an item's row gives the control that answers it. Controls show the saved answer and report new ones through
 * `commit`; they write nothing themselves. Each names the fields that it reads in a fragment of its own, which
 * `itemResultRecord` puts together.
 */
export interface ItemControlProps {
  readonly itemResult: ItemResultRecord;
  /** The list of the item. Items of a work order have none. */
  readonly listInstance?: ListInstanceRecord;
  readonly itemTemplate: NonNullable<ItemResultRecord["itemTemplate"]>;
  /** The question in the reader's language, which is also the control's accessible name. */
  readonly promptText: string;
  readonly commit: CommitChange;
  /** The control shows the saved answer and takes no input. */
  readonly isReadOnly: boolean;
  /** The answer shown is still being written: the control has `aria-busy`. */
  readonly isSaving: boolean;
  /** The place of the item in its list. */
  readonly index: number;
  /** The answer called for a corrective action that is still open. */
  readonly hasPendingCorrectiveAction: boolean;
  readonly openNumberPad?: (itemResultId: string) => void;
  readonly showItemMenu?: () => void;
  /** Opens the list inside the item. */
  readonly onPress?: () => void;
  /** Reads all items of the list when it is called, so that a change of one doesn't draw the others again. */
  readonly getItemResults?: () => readonly ItemResultRecord[];
}

export type ItemControl = ComponentType<ItemControlProps>;
