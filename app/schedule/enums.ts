import { DAYS_OF_THE_WEEK, type WeekdayNumber } from "../core/time/calendar";

type ValueOf<Table> = Table[keyof Table];

/** How a shift's card looks, and what its request has come to, for the person who looks at it. */
export const ShiftStatus = {
  /** Somebody's shift with nothing pending for the person. */
  Scheduled: "scheduled",
  Finished: "finished",
  /** The person's own, where they are told apart. */
  Mine: "mine",
  /** Can't be chosen. */
  Disabled: "disabled",
  /** Only in a table of what is allowed: the person's own are disabled. */
  DisabledMine: "disabledMine",
  AvailablePickup: "availablePickup",
  /** The person has asked for it. */
  PickupPending: "pickupPending",
  /** The person has given it away, and nobody has taken it yet. */
  DropRequest: "dropRequest",
  DropPending: "dropPending",
  TradeRequest: "tradeRequest",
  TradePending: "tradePending",
  /** What the person would get in a trade. */
  GhostTrade: "ghostTrade",
} as const;
export type ShiftStatus = ValueOf<typeof ShiftStatus>;

// What follows goes to the server and comes from it, as the schema names it.

export const ScheduleEventRequestStatusType = {
  /** Only in filters. */
  ANY: "ANY",
  /** Waits for a manager. */
  PENDING_APPROVAL: "PENDING_APPROVAL",
  /** Waits for the coworker. */
  PENDING_ACCEPTANCE: "PENDING_ACCEPTANCE",
  APPROVED: "APPROVED",
  DENIED: "DENIED",
  /** Withdrawn by whoever asked. */
  CANCELED: "CANCELED",
  /** Refused by the coworker. */
  REJECTED: "REJECTED",
} as const;
export type ScheduleEventRequestStatusType = ValueOf<typeof ScheduleEventRequestStatusType>;

export const ScheduleEventRequestType = {
  SWAP: "SWAP",
  PICKUP: "PICKUP",
  TIMEOFF: "TIMEOFF",
  AVAILABILITY: "AVAILABILITY",
} as const;
export type ScheduleEventRequestType = ValueOf<typeof ScheduleEventRequestType>;

export const ScheduleEventDataType = {
  SHIFT: "SHIFT",
  SHIFT_TRADE: "SHIFT_TRADE",
  AVAILABILITY: "AVAILABILITY",
  AVAILABILITY_EXCEPTION: "AVAILABILITY_EXCEPTION",
  AVAILABILITY_GROUP: "AVAILABILITY_GROUP",
} as const;
export type ScheduleEventDataType = ValueOf<typeof ScheduleEventDataType>;

export const ScheduleEventType = {
  SHIFT: "SHIFT",
  SHIFT_TRADE_PICKUP: "SHIFT_TRADE_PICKUP",
  SHIFT_TRADE_SWAP: "SHIFT_TRADE_SWAP",
  AVAILABLE: "AVAILABLE",
  PREFERRED: "PREFERRED",
  TIMEOFF: "TIMEOFF",
  AVAILABILITY_GROUP: "AVAILABILITY_GROUP",
  AVAILABILITY_EXCEPTION: "AVAILABILITY_EXCEPTION",
} as const;
export type ScheduleEventType = ValueOf<typeof ScheduleEventType>;

export const ScheduleAvailabilityType = {
  Available: "AVAILABLE",
  Preferred: "PREFERRED",
  Unavailable: "UNAVAILABLE",
  Timeoff: "TIMEOFF",
} as const;
export type ScheduleAvailabilityType = ValueOf<typeof ScheduleAvailabilityType>;

export const OrderByScheduleEvents = {
  SUBMIT_TIME: "SUBMIT_TIME",
  UPDATE_TIME: "UPDATE_TIME",
} as const;
export type OrderByScheduleEvents = ValueOf<typeof OrderByScheduleEvents>;

/** What somebody can ask for with a shift. Each is also the last segment of the request's path. */
export const REQUEST_TYPE = { DROP: "DROP", TRADE: "TRADE", PICKUP: "PICKUP" } as const;
export type RequestType = ValueOf<typeof REQUEST_TYPE>;

export const RepetitionIntervalType = { Week: "WEEK" } as const;

/** How the calendar groups the shifts of a day. It stands in the address. */
export const GroupBy = { TIME: "time", ROLE: "role", NAME: "name" } as const;
export type GroupBy = ValueOf<typeof GroupBy>;

export type DayOfTheWeek = (typeof DAYS_OF_THE_WEEK)[number];

export const weekdayNumberToDayOfTheWeek = (weekday: WeekdayNumber): DayOfTheWeek =>
  DAYS_OF_THE_WEEK[weekday];

export const dayOfTheWeekToWeekdayNumber = (day: DayOfTheWeek): WeekdayNumber =>
  DAYS_OF_THE_WEEK.indexOf(day) as WeekdayNumber;
