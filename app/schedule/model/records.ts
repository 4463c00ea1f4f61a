import type { Reachable } from "../../core/text/contacts";
import type { getConnectionNodes } from "../../graphql/client/connections";
import type { ScheduleEventRequestStatusType, ShiftStatus } from "../enums";

// What the server tells of shifts, as far as the rules need it. Every field may be missing.

type Maybe<T> = T | null | undefined;

/** Of whoever looks at the schedule, if anybody is signed in. */
export type PersonId = Maybe<string>;

interface File {
  readonly fileURI?: Maybe<string>;
}

export interface SchedulePerson extends Reachable {
  readonly id: string;
  readonly firstName?: Maybe<string>;
  readonly lastName?: Maybe<string>;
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
  /** Whoever offers `scheduleShift`. */
  readonly originalShiftOwner?: Maybe<SchedulePerson>;
  /** Whoever has `requestedShift`, or wants to take `scheduleShift` over. */
  readonly requestedShiftOwner?: Maybe<SchedulePerson>;
  readonly scheduleShift?: Maybe<ScheduleShift>;
  readonly requestedShift?: Maybe<ScheduleShift>;
}

export interface ScheduleShift {
  readonly id: string;
  /** Routes, requests and app commands name a shift by it. */
  readonly parentId?: Maybe<string>;
  readonly person?: Maybe<SchedulePerson>;
  readonly role?: Maybe<Named>;
  readonly stations?: Maybe<readonly { readonly name?: Maybe<string> }[]>;
  readonly location?: Maybe<Named>;
  readonly startTimestamp?: Maybe<number>;
  readonly endTimestamp?: Maybe<number>;
  /** Its owner has given it away. */
  readonly isReleased?: Maybe<boolean>;
  /** It ends when the work is done. */
  readonly isVolume?: Maybe<boolean>;
  readonly currentHours?: Maybe<number>;
  readonly projectedHours?: Maybe<number>;
  readonly publishedTimestamp?: Maybe<number>;
  readonly swapRequest?: Maybe<ScheduleShiftTrade>;
  readonly pickUpRequests?: Maybe<readonly ScheduleShiftTrade[]>;
  readonly lastTradeRequest?: Maybe<ScheduleShiftTrade>;
  readonly lastTradeRequestStatus?: Maybe<string>;
}

/** A time that somebody asked to have off, or said to be there for. */
interface ScheduleAvailability {
  readonly id: string;
  readonly type?: Maybe<string>;
  readonly startTimestamp?: Maybe<number>;
  readonly endTimestamp?: Maybe<number>;
  /** Null until somebody has decided. */
  readonly isApproved?: Maybe<boolean>;
}

/** An entry of the schedule, as far as a person's weeks need it. */
export interface ScheduleEvent {
  readonly scheduleShift?: Maybe<ScheduleShift>;
  readonly scheduleAvailability?: Maybe<ScheduleAvailability>;
}

export type Connection<Node> = Parameters<typeof getConnectionNodes<Node>>[0];
export type Edges<Node> = NonNullable<Connection<Node>>["edges"];

/** A shift as cards show it to the person who looks at them. */
export interface FormattedShift extends Omit<ScheduleShift, "stations" | "startTimestamp" | "endTimestamp"> {
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  /** Their names. */
  readonly stations: readonly string[];
  readonly cardStatus: ShiftStatus;
  readonly widgetStatus: ShiftStatus;
  readonly endTimeEstimated: boolean;
  /** Of the other side of the shift's trade. */
  readonly coworkerFirstName: string | null;
}

/** Which statuses a card may show. */
export type AllowedShiftStatus = Readonly<Partial<Record<ShiftStatus, boolean>>>;
