import type {
  AvailabilityTypeEnum,
  DaysOfTheWeek,
  ScheduleRequestStatusEnum,
  TimeToEndScaleEnum,
} from "../../app/graphql/schema/inputs";

// What the schedule has that no device keeps. Ids are those of the database, times unix seconds.

export type RequestStatus = Exclude<ScheduleRequestStatusEnum, "ANY">;

/** What a manager has said to a request, if anything. */
export interface Decision {
  readonly status: RequestStatus;
  readonly approverId: string | null;
  readonly approverReason: string | null;
  readonly approvedTime: number | null;
}

/** Named like the shift's family, as is its release. */
export interface ShiftDetails {
  readonly id: string;
  readonly stationIds: readonly string[];
  /** It ends when the work is done. */
  readonly isVolume: boolean;
}

/** Its owner has given the shift away, and works it until somebody takes it over. */
export interface ShiftRelease {
  readonly id: string;
  readonly isOpen: boolean;
  readonly reason: string | null;
  readonly time: number;
}

/** Somebody wants to take a shift over, or to trade one for another. */
export interface ShiftTrade extends Decision {
  readonly id: string;
  readonly type: "PICKUP" | "SWAP";
  /** Families of shifts. Without the second, the first is taken over. */
  readonly shiftId: string;
  readonly requestedShiftId: string | null;
  /** Who had them when it was asked for. Nobody has an open shift. */
  readonly ownerId: string | null;
  readonly coworkerId: string;
  readonly reason: string | null;
  readonly isAccepted: boolean;
  readonly cancelerId: string | null;
  readonly createTime: number;
  readonly updateTime: number;
}

export interface RepeatedAvailability {
  readonly id: string;
  readonly type: AvailabilityTypeEnum;
  readonly allDay: boolean;
  readonly reason: string | null;
  readonly repetition: {
    readonly daysOfTheWeek: readonly DaysOfTheWeek[];
    readonly intervalAmount: number;
    readonly repetitionTimes: readonly {
      readonly id: string;
      readonly startTime: string;
      readonly timeToEnd: number;
      readonly timeToEndScale: TimeToEndScaleEnum;
    }[];
  };
}

/** The hours in which somebody can work: a week, or the days that differ from it every few weeks. */
export interface AvailabilityPlan extends Decision {
  readonly id: string;
  readonly personId: string;
  readonly locationIds: readonly string[];
  readonly startTime: number;
  /** A week holds until the next one begins. */
  readonly endTime: number | null;
  readonly intervalAmount: number;
  readonly availabilities: readonly RepeatedAvailability[];
  readonly createTime: number;
  readonly updateTime: number;
}

/** A day whose shifts are published. */
export interface ScheduleDay {
  readonly id: string;
  readonly start: number;
}

export interface SchedulingSettings {
  readonly id: string;
  readonly note: string | null;
  readonly allowPreferred: boolean;
  /** A week. Null where nobody has a limit. */
  readonly maxHours: number | null;
  /** Nobody gets time off then. */
  readonly blocked: readonly { readonly start: number; readonly end: number }[];
}
export const SCHEDULING_SETTINGS = "settings";

/** Of an hour. Named like the person. */
export interface Wage {
  readonly id: string;
  readonly amount: number;
}
