import { DAYS_OF_THE_WEEK, type WeekdayNumber } from "../core/time/calendar";

type ValueOf<Table> = Table[keyof Table];

/** How a shift's card looks to a person, and how the requests for the shift stand for them. */
export const ShiftStatus = {
  /** A shift, the person's own or not, without any request that concerns the person. */
  Scheduled: "scheduled",
  Finished: "finished",
  /** The person's own shift, where it has to stand out. */
  Mine: "mine",
  /** The shift can't be chosen. */
  Disabled: "disabled",
  /** Never on a card. In a table of allowed statuses it disables the person's own shifts. */
  DisabledMine: "disabledMine",
  AvailablePickup: "availablePickup",
  /** The person has asked for the shift. */
  PickupPending: "pickupPending",
  /** The person has given it away, and nobody has taken it yet. */
  DropRequest: "dropRequest",
  DropPending: "dropPending",
  TradeRequest: "tradeRequest",
  TradePending: "tradePending",
  /** The coworker's shift that the person would get in a trade. */
  GhostTrade: "ghostTrade",
} as const;
export type ShiftStatus = ValueOf<typeof ShiftStatus>;

// From here on, values as the schema of the server names them.

export const ScheduleEventRequestStatusType = {
  /** Only for filters. */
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

/** What somebody can ask for with a shift. The values also end the paths of requests. */
export const REQUEST_TYPE = { DROP: "DROP", TRADE: "TRADE", PICKUP: "PICKUP" } as const;
export type RequestType = ValueOf<typeof REQUEST_TYPE>;

export const RepetitionIntervalType = { Week: "WEEK" } as const;

/** How the calendar groups the shifts of a day. The values also stand in its address. */
export const GroupBy = { TIME: "time", ROLE: "role", NAME: "name" } as const;
export type GroupBy = ValueOf<typeof GroupBy>;

export type DayOfTheWeek = (typeof DAYS_OF_THE_WEEK)[number];

export const weekdayNumberToDayOfTheWeek = (weekday: WeekdayNumber): DayOfTheWeek =>
  DAYS_OF_THE_WEEK[weekday];

export const dayOfTheWeekToWeekdayNumber = (day: DayOfTheWeek): WeekdayNumber =>
  DAYS_OF_THE_WEEK.indexOf(day) as WeekdayNumber;
