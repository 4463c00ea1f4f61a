import type { WeekAvailability } from "./records";

/** What each step of a change of availability hands on to the next one. The last step sends it. */
export interface AvailabilityFlowState {
  /** The person for whom a manager acts. */
  readonly proxyModeForPersonId?: string;
  /** Whether people may say when they would like to work most. */
  readonly allowPreferred?: boolean;
  readonly dayStartHour: number;
  /** When other weeks of the person begin that were approved or wait for it. No second one can begin on such a day. */
  readonly pendingOrApprovedAvailabilityStartTimestamps?: readonly number[];
  /** The week in force, with whose hours a new one begins. */
  readonly currentWeekAvailability?: WeekAvailability;
  readonly weekAvailability?: WeekAvailability;
  /** Somebody has chosen days or hours, which must not be lost without a question. */
  readonly isChanged?: boolean;
  readonly startTimestamp?: number;
  /** Changes an existing week or exception in place of adding one. */
  readonly isEditFlow?: boolean;
  readonly availabilityId?: string;
  /** The state of it that the person has seen. If another device has changed it since, the server refuses the change. */
  readonly seenTimes?: readonly unknown[];

  // Only for exceptions:
  readonly exceptionWeekFrequency?: number;
  readonly endTimestamp?: number;
  /** The changed exception is in force already. */
  readonly isCurrentException?: boolean;
  /** How often it has applied until now. */
  readonly formerWeekFrequency?: number;
  /** The new exception that takes the changed one's place. It was made in a try that then failed to end the old one. */
  readonly replacementId?: string;
}

/** What stays when somebody goes back to the first step, where everything else is chosen anew. */
export const getTypeStepState = ({
  allowPreferred,
  currentWeekAvailability,
  dayStartHour,
  pendingOrApprovedAvailabilityStartTimestamps,
  proxyModeForPersonId,
}: AvailabilityFlowState): AvailabilityFlowState => ({
  allowPreferred,
  currentWeekAvailability,
  dayStartHour,
  pendingOrApprovedAvailabilityStartTimestamps,
  proxyModeForPersonId,
});
