/** The stored counts of a list that tell how far it has come. */
export interface ListProgress {
  readonly completionTimestamp?: number | null;
  readonly incompleteCount?: number | null;
  readonly onTimeCount?: number | null;
  readonly lateCount?: number | null;
}

/** Whether the list has no items yet. */
export const isListEmpty = ({ incompleteCount, onTimeCount, lateCount }: ListProgress): boolean =>
  !incompleteCount && !onTimeCount && !lateCount;

/** Whether nothing in the list was completed yet. */
export const isPristine = ({ completionTimestamp, onTimeCount, lateCount }: ListProgress): boolean =>
  completionTimestamp == null && !onTimeCount && !lateCount;
