import type { WeekAvailability } from "./records";

/** What the steps of an update hand on from one to the next. The last one sends it. */
export interface AvailabilityFlowState {
  /** For whom a manager acts. */
  readonly proxyModeForPersonId?: string;
  /** People may say when they would like to work most. */
  readonly allowPreferred?: boolean;
  readonly dayStartHour: number;
  /** When other weeks of the person begin, that wait or were approved. */
  readonly pendingOrApprovedAvailabilityStartTimestamps?: readonly number[];
  /** What applies now. A new week begins with it. */
  readonly currentWeekAvailability?: WeekAvailability;
  readonly weekAvailability?: WeekAvailability;
  /** Somebody has changed hours, which are not to be lost without a question. */
  readonly isChanged?: boolean;
  readonly startTimestamp?: number;
  /** A week or an exception that is there already is changed. */
  readonly isEditFlow?: boolean;
  readonly availabilityId?: string;

  // Of an exception.
  readonly exceptionWeekFrequency?: number;
  readonly endTimestamp?: number;
  /** It is in force already. */
  readonly isCurrentException?: boolean;
  /** What takes its place was made already, and the old one could not be ended. */
  readonly replacementId?: string;
}

/** The choice of what to change begins anew, without what was settled since. */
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
