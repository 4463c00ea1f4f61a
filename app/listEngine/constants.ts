import { enumOf } from "../core/records/enumOf";

/** The types of lists that a screen can ask for. */
export const ListTypes = { Task: "TASK", Log: "LOG", All: "ALL" } as const;

/** Areas whose work is done in lists. */
export const LIST_MODULES = {
  Lists: "lists",
  TimeTemperature: "timeTemperature",
  WorkOrders: "workOrders",
} as const;

/** The categories that the column of lists can show. */
export const LIST_CATEGORY = enumOf(
  "ALL",
  "MINE",
  "MANAGE",
  "TODAY",
  "YESTERDAY",
  "LAST_7_DAYS",
  "REVIEW",
  "ALL_TIME_TEMP_LOGS",
  "TIME_TEMP_LOGS_TODAY",
  "TIME_TEMP_LOGS_YESTERDAY",
  "TIME_TEMP_LOGS_LAST_7_DAYS",
);

export const MODES = enumOf("ALL", "MINE", "REVIEW", "MANAGE");
export type ModeKey = keyof typeof MODES;

export const isManageMode = ({ mode }: { readonly mode?: string | null }): boolean => mode === MODES.MANAGE;
export const isReviewMode = (mode: string | null | undefined): boolean => mode === MODES.REVIEW;

export const CORRECTIVE_ACTION_STATUSES = {
  NONE: "NONE",
  /** The typing error is in stored values too. */
  UNINITIALIZED: "UNINIALIZED",
  PENDING: "PENDING",
  COMPLETE: "COMPLETE",
} as const;
export type CorrectiveActionStatus =
  (typeof CORRECTIVE_ACTION_STATUSES)[keyof typeof CORRECTIVE_ACTION_STATUSES];
/** With these, the corrective action is still open. */
export const pendingStatuses: readonly CorrectiveActionStatus[] = [
  CORRECTIVE_ACTION_STATUSES.UNINITIALIZED,
  CORRECTIVE_ACTION_STATUSES.PENDING,
];

// States of time and temperature processes, as the server stores them.

export const WorkflowConditionOperatorTypes = {
  GreaterThan: "GREATER_THAN",
  GreaterThanOrEqualTo: "GREATER_THAN_OR_EQUAL_TO",
  EqualTo: "EQUAL_TO",
  LessThanOrEqualTo: "LESS_THAN_OR_EQUAL_TO",
  LessThan: "LESS_THAN",
  NotEqualTo: "NOT_EQUAL_TO",
} as const;
export const WorkflowStateResolutionType = { Fail: "FAIL", Success: "SUCCESS" } as const;
export const WorkflowInstanceStatus = {
  Deleted: "DELETED",
  Success: "SUCCESS",
  Fail: "FAIL",
  EarlyTerminationDiscard: "ET_DISCARD",
  EarlyTerminationSoldOut: "ET_SOLD_OUT",
} as const;
export const WorkflowStateType = { Cool: "COOL", Heat: "HEAT", Hold: "HOLD" } as const;

/** The errors with which the engine refuses something. Screens know them by these texts. */
export const ERRORS = {
  /** The items of a needed template are not on this device. */
  MISSING_ITEM_TEMPLATES: "MISSING_ITEM_TEMPLATES",
  /** The list would end with a stopwatch running, whose time would be lost. */
  STOPWATCH_RUNS: "STOPWATCH_RUNS",
  /** Another device has changed the process first. */
  PROCESS_HAS_TEMPERATURE: "PROCESS_HAS_TEMPERATURE",
  PROCESS_HAS_ENDED: "PROCESS_HAS_ENDED",
  /** Somebody else was first, or has changed the answer that asked for it. */
  FOLLOW_UP_PLANNED: "FOLLOW_UP_PLANNED",
  FOLLOW_UP_GONE: "FOLLOW_UP_GONE",
  LIST_GONE: "LIST_GONE",
  LIST_SUBMITTED: "LIST_SUBMITTED",
  WORK_ORDER_GONE: "WORK_ORDER_GONE",
  NOTE_GONE: "NOTE_GONE",
} as const;
