import type { Commit } from "../../graphql/client/intention";
import { clockIn, clockOut, endBreak, type PunchPhoto, startBreak } from "../records/punches";
import type { readLatestPunch } from "../records/readLatestPunch";
import type { PunchFlags } from "../rules/flags";
import { getLatestShiftActivity, isClockedIn, isOnBreak } from "../rules/punchState";
import type { ClockAction, ClockedPerson } from "../rules/types";

/**
 * The actions that are possible now. People on a break have to end it first, since a break in a finished punch would
 * never end.
 */
export const getClockActions = (person: ClockedPerson, allowBreaks: boolean): readonly ClockAction[] => {
  if (!isClockedIn(person)) return ["CLOCK_IN"];
  if (isOnBreak(person)) return ["BREAK_OUT"];
  return allowBreaks ? ["CLOCK_OUT", "BREAK_IN"] : ["CLOCK_OUT"];
};

interface Punch {
  readonly personId: string;
  readonly latestPunch: Awaited<ReturnType<typeof readLatestPunch>>;
  /** Unix seconds. */
  readonly at: number;
  readonly flags: PunchFlags;
  readonly photo: PunchPhoto | null;
  /** The reason for a punch that was entered by hand. */
  readonly note?: string;
}

export const record = (
  commit: Commit,
  action: ClockAction,
  { personId, latestPunch, at: shown, flags, photo, note }: Punch,
) => {
  const punchId = latestPunch?.id ?? "";
  const activity = getLatestShiftActivity(latestPunch?.shiftActivities);
  const began = action === "BREAK_OUT" ? activity?.startTimestamp : latestPunch?.clockInTimestamp;
  // The device's clock may have been set back since the start, and nothing can end before it has begun.
  const at = action === "CLOCK_IN" ? shown : Math.max(shown, began ?? 0);
  switch (action) {
    case "CLOCK_IN":
      return clockIn(commit, { personId, clockInTimestamp: at, flags, photo, manualInNote: note });
    case "CLOCK_OUT":
      return clockOut(commit, { id: punchId, clockOutTimestamp: at, flags, photo, manualOutNote: note });
    case "BREAK_IN":
      return startBreak(commit, { clockPunchId: punchId, startTimestamp: at, photo, manualStartNote: note });
    case "BREAK_OUT":
      return endBreak(commit, { id: activity?.id ?? "", endTimestamp: at, photo, manualEndNote: note });
  }
};
