import { enumOf } from "../../core/records/enumOf";

/** What becomes of a rule once its corrective action is done: it starts over with the item, with the list, or never. */
export const REPEAT_TYPE = enumOf("ITEM", "LIST", "NONE");
/** Whether a measurement breaks a rule inside a range or outside of it. */
export const RANGE_TYPE = enumOf("INSIDE", "OUTSIDE");

/** How far a list has come, by the counts that it carries. */
export interface ListProgress {
  readonly completionTimestamp?: number | null;
  readonly incompleteCount?: number | null;
  readonly onTimeCount?: number | null;
  readonly lateCount?: number | null;
}

/** Nothing was added to the list yet. */
export const isListEmpty = ({ incompleteCount, onTimeCount, lateCount }: ListProgress): boolean =>
  !incompleteCount && !onTimeCount && !lateCount;

/** Nothing in the list was completed yet. */
export const isPristine = ({ completionTimestamp, onTimeCount, lateCount }: ListProgress): boolean =>
  completionTimestamp == null && !onTimeCount && !lateCount;
