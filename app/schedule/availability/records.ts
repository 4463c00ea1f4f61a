import type { WeekdayNumber } from "../../core/time/calendar";
import type { ScheduleAvailabilityType, ScheduleEventRequestStatusType } from "../enums";
import type { SchedulePerson } from "../model/records";
import type { RequestLocation } from "../timeOff/locations";

/**
 * Some hours of a business day. They carry no date: whether they lie after its midnight follows from the hour at which
 * the business day starts.
 */
export interface TimeRange {
  readonly startHour: number;
  readonly startMinute: number;
  readonly endHour: number;
  readonly endMinute: number;
  readonly type: ScheduleAvailabilityType;
  /** The server's record that the range came from, and its time there. */
  readonly requestId?: string;
  readonly repetitionTimeId?: string;
}

export interface DayAvailability {
  readonly weekdayNumber: WeekdayNumber;
  readonly timeRangesOnDay: readonly TimeRange[];
  /** Why the person can't work all day. */
  readonly reason?: string;
  /** What is wrong with the reason, while somebody enters it. */
  readonly reasonError?: string;
}

/** All seven days in the order of the company's week, or only those of an exception. */
export type WeekAvailability = readonly DayAvailability[];

/** When somebody can work, week after week, from the day on that it starts. */
export interface AvailabilityGroupItem {
  readonly id: string;
  /** Null for a status that this version doesn't know. */
  readonly status: ScheduleEventRequestStatusType | null;
  readonly startTimestamp: number;
  /** Null while no end is known. */
  readonly endTimestamp: number | null;
  readonly approver: SchedulePerson | null;
  readonly approverReason: string | null;
  readonly approvedTimestamp: number | null;
  /** Tell the server which state of it is on screen. */
  readonly seenTimes: readonly unknown[];
  readonly locations: readonly RequestLocation[];
  readonly weekAvailability: WeekAvailability;
}

/** Days on which somebody's hours differ from their usual week, every few weeks. */
export interface AvailabilityExceptionItem extends AvailabilityGroupItem {
  readonly exceptionWeekFrequency: number;
}

// What the server tells. Every field may be missing, and enumerations may have grown.

type Maybe<T> = T | null | undefined;

interface RepetitionTime {
  readonly id: string;
  /** As "21:30". */
  readonly startTime?: Maybe<string>;
  readonly timeToEnd?: Maybe<number>;
  readonly timeToEndScale?: Maybe<string>;
}

export interface RepeatingAvailability {
  readonly id: string;
  readonly type?: Maybe<string>;
  readonly reason?: Maybe<string>;
  readonly locations?: Maybe<readonly RequestLocation[]>;
  readonly repetition?: Maybe<{
    readonly daysOfTheWeek?: Maybe<readonly string[]>;
    readonly repetitionTimes?: Maybe<readonly RepetitionTime[]>;
  }>;
}

export interface ScheduleAvailabilityGroup {
  readonly id: string;
  readonly status?: Maybe<string>;
  readonly startTimestamp?: Maybe<number>;
  readonly endTimestamp?: Maybe<number>;
  readonly approver?: Maybe<SchedulePerson>;
  readonly approverReason?: Maybe<string>;
  readonly approvedTimestamp?: Maybe<number>;
  readonly scheduleAvailabilities?: Maybe<readonly RepeatingAvailability[]>;
}

export interface ScheduleAvailabilityException extends ScheduleAvailabilityGroup {
  /** Applies every so many weeks. */
  readonly intervalAmount?: Maybe<number>;
}
