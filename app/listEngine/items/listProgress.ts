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
