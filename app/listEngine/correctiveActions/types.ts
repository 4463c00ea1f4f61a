/** A list that an answer called for. */
export interface RaisedList {
  readonly id: string;
  readonly completionTime: number | null;
  readonly onTimeCount: number | null;
  readonly lateCount: number | null;
  readonly incompleteCount: number | null;
}

/** The part of a rule that asks for a corrective action. */
export interface RuleActionRow {
  readonly id: string;
  readonly required: number | null;
  readonly variables: string | null;
}
