import type { RowOf } from "../../database";
import type { ItemTemplate } from "../../database/entities/itemTemplates";

/** A list that an answer called for. */
export interface RaisedList {
  readonly id: string;
  readonly completionTime: number | null;
  readonly onTimeCount: number | null;
  readonly lateCount: number | null;
  readonly incompleteCount: number | null;
}

/** Such a list, and what decides on whether it stays. */
export interface RaisedListRow extends RaisedList {
  readonly itemResultId: string;
  readonly linkId: string;
  readonly ruleActionId: string;
  readonly isActive: number | null;
  /** 0 when the system has withdrawn it. A list that somebody has deleted keeps its link. */
  readonly isLinked: number | null;
  readonly isRequired: number;
  readonly isBegun: number;
  readonly createTime: number | null;
  readonly updateTime: number | null;
}

/** The part of a rule that asks for a corrective action. */
export interface RuleActionRow {
  readonly id: string;
  readonly required: number | null;
  readonly variables: string | null;
}

/** An answer, and what is known of its item. */
export interface AnswerToCheck {
  readonly itemResultId: string;
  readonly listInstanceId: string;
  readonly resultDouble: number | null;
  readonly itemTemplate: RowOf<typeof ItemTemplate>;
  /** Type of the device that measured the value. */
  readonly measurementSource: number | null;
  /** The corrective action among the item's rules; of several, the one that was changed last. */
  readonly ruleAction: RuleActionRow | null;
  /** All lists that rules have opened for the item, newest first. */
  readonly raised: readonly RaisedListRow[];
}

/** When and by whom something is changed that follows from an answer. */
export interface Origin {
  /** Unix seconds. */
  readonly time: number;
  readonly personId: string | null;
  /** When the answer was given, if another device has sent it. */
  readonly receivedTime?: number;
}
