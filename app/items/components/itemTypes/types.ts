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
  /** The list that the item stands in, if it stands in one. */
  readonly listInstance?: ListInstanceRecord;
  readonly itemTemplate: NonNullable<ItemResultRecord["itemTemplate"]>;
  /** What the item asks, in the reader's language. It names the control for those who cannot see it. */
  readonly promptText: string;
  readonly commit: CommitChange;
  /** Shows the saved answer and takes no input. */
  readonly isReadOnly: boolean;
  /** The shown answer is on its way to the database: `aria-busy`. */
  readonly isSaving: boolean;
  /** The place of the row in its list. */
  readonly index: number;
  /** The corrective action that the answer called for is still open. */
  readonly hasPendingCorrectiveAction: boolean;
  readonly openNumberPad?: (itemResultId: string) => void;
  readonly showItemMenu?: () => void;
  /** Opens the list below the item. */
  readonly onPress?: () => void;
  /** All items of the list, read when they are needed: a change of one does not draw the others again. */
  readonly getItemResults?: () => readonly ItemResultRecord[];
}

export type ItemControl = ComponentType<ItemControlProps>;
