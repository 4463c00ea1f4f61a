import type { Reachable } from "../../core/text/contacts";
import type { getConnectionNodes } from "../../graphql/client/connections";
import type { ScheduleEventRequestStatusType, ShiftStatus } from "../enums";

// Records of the server, as far as the rules of the schedule need them. Every field may be missing.

type Maybe<T> = T | null | undefined;

/** The signed-in person's id, if anybody is signed in. */
export type PersonId = Maybe<string>;

interface File {
  readonly fileURI?: Maybe<string>;
}

export interface SchedulePerson extends Reachable {
  readonly id: string;
  readonly firstName?: Maybe<string>;
  readonly lastName?: Maybe<string>;
  /** False for somebody who was deleted since the schedule was made. */
  readonly isActive?: Maybe<boolean>;
  readonly roles?: Maybe<readonly { readonly id: string }[]>;
  readonly profilePic?: Maybe<File & { readonly thumbnail?: Maybe<File> }>;
}

interface Named {
  readonly id: string;
  readonly name?: Maybe<string>;
}

/** A wish to trade two shifts, or to take one over. */
export interface ScheduleShiftTrade {
  readonly id: string;
  readonly status?: Maybe<ScheduleEventRequestStatusType | "%future added value">;
  readonly tradeAccepted?: Maybe<boolean>;
  readonly requestedReason?: Maybe<string>;
  /** The person who offers `scheduleShift`. */
  readonly originalShiftOwner?: Maybe<SchedulePerson>;
  /** The person who has `requestedShift`, or who wants to take `scheduleShift` over. */
  readonly requestedShiftOwner?: Maybe<SchedulePerson>;
  readonly scheduleShift?: Maybe<ScheduleShift>;
  readonly requestedShift?: Maybe<ScheduleShift>;
}

export interface ScheduleShift {
  readonly id: string;
  /** Stays the same through all versions of a shift. Routes, requests and app commands use it. */
  readonly parentId?: Maybe<string>;
  readonly person?: Maybe<SchedulePerson>;
  readonly role?: Maybe<Named>;
  readonly stations?: Maybe<readonly { readonly name?: Maybe<string> }[]>;
  readonly location?: Maybe<Named>;
  readonly startTimestamp?: Maybe<number>;
  readonly endTimestamp?: Maybe<number>;
  /** The shift's owner has given it away. */
  readonly isReleased?: Maybe<boolean>;
  /** The shift ends when the work is done, not at a set time. */
  readonly isVolume?: Maybe<boolean>;
  readonly currentHours?: Maybe<number>;
  readonly projectedHours?: Maybe<number>;
  readonly publishedTimestamp?: Maybe<number>;
  readonly swapRequest?: Maybe<ScheduleShiftTrade>;
  readonly pickUpRequests?: Maybe<readonly ScheduleShiftTrade[]>;
  readonly lastTradeRequest?: Maybe<ScheduleShiftTrade>;
  readonly lastTradeRequestStatus?: Maybe<string>;
}

/** Time off that somebody has asked for, or hours in which they can work. */
interface ScheduleAvailability {
  readonly id: string;
  readonly type?: Maybe<string>;
  readonly startTimestamp?: Maybe<number>;
  readonly endTimestamp?: Maybe<number>;
  /** Null until a manager has decided. */
  readonly isApproved?: Maybe<boolean>;
}

/** An entry of the schedule, as far as a person's weeks need it. */
export interface ScheduleEvent {
  readonly scheduleShift?: Maybe<ScheduleShift>;
  readonly scheduleAvailability?: Maybe<ScheduleAvailability>;
}

export type Connection<Node> = Parameters<typeof getConnectionNodes<Node>>[0];
export type Edges<Node> = NonNullable<Connection<Node>>["edges"];

/** A shift in the form for cards, which depends on the person who looks at it. */
export interface FormattedShift extends Omit<ScheduleShift, "stations" | "startTimestamp" | "endTimestamp"> {
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  /** The stations' names. */
  readonly stations: readonly string[];
  readonly cardStatus: ShiftStatus;
  readonly widgetStatus: ShiftStatus;
  readonly endTimeEstimated: boolean;
  /** First name of the person with whom the shift is traded. */
  readonly coworkerFirstName: string | null;
}

/** The statuses that a card may show. Others appear as plain shifts. */
export type AllowedShiftStatus = Readonly<Partial<Record<ShiftStatus, boolean>>>;
