import type {
  AvailabilityTypeEnum,
  DaysOfTheWeek,
  ScheduleRequestStatusEnum,
  TimeToEndScaleEnum,
} from "../../app/graphql/schema/inputs";

// What no device keeps of the schedule. Ids are those of the database, times unix seconds.

export type RequestStatus = Exclude<ScheduleRequestStatusEnum, "ANY">;

/** A manager's answer to a request, if there is one. */
export interface Decision {
  readonly status: RequestStatus;
  readonly approverId: string | null;
  readonly approverReason: string | null;
  readonly approvedTime: number | null;
}

/** Its id is that of the shift's family, which outlasts the shift's versions. A release has the same id. */
export interface ShiftDetails {
  readonly id: string;
  readonly stationIds: readonly string[];
  /** The shift ends when the work is done, not at a set time. */
  readonly isVolume: boolean;
}

/** The shift's owner has given it away, and works it until somebody takes it over. */
export interface ShiftRelease {
  readonly id: string;
  /** That owner. Null for a shift that nobody has. Early releases name none, and are the present owner's. */
  readonly personId?: string | null;
  readonly isOpen: boolean;
  readonly reason: string | null;
  readonly time: number;
}

/** A request to take over a shift, or to trade one for another. */
export interface ShiftTrade extends Decision {
  readonly id: string;
  readonly type: "PICKUP" | "SWAP";
  /** Ids of the shifts' families. Without a requested shift, somebody takes the first one over. */
  readonly shiftId: string;
  readonly requestedShiftId: string | null;
  /** The people who had the shifts when this was asked for. Null for an open shift, which nobody has. */
  readonly ownerId: string | null;
  readonly coworkerId: string;
  /** When the shifts were to begin and end when this was asked for. Early requests don't tell. */
  readonly times?: readonly unknown[];
  /** Somebody was told that this has ended, since its shifts or people had changed. */
  readonly isOutdated?: true;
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
  /** Of an approved plan that was changed since: the id of the changed one, which may wait for a manager. */
  readonly changedAs?: string;
  readonly createTime: number;
  readonly updateTime: number;
}

/** Who has last changed a request for time off or an availability, and on which device. It has the id of that. */
export interface RequestAuthor {
  readonly id: string;
  readonly author: string;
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
  /** Hours a week. Null where nobody has a limit. */
  readonly maxHours: number | null;
  /** Times in which nobody gets time off. */
  readonly blocked: readonly { readonly start: number; readonly end: number }[];
}
export const SCHEDULING_SETTINGS = "settings";

/** What somebody earns in an hour. The id is that of the person. */
export interface Wage {
  readonly id: string;
  readonly amount: number;
}
