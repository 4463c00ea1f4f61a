import { SIX_HOUR_SECONDS } from "../../core/constants";
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../core/time";
import type { Commit } from "../../graphql/client/intention";
import { clockIn, clockOut, endBreak, type PunchPhoto, startBreak } from "../records/punches";
import type { readLatestPunch } from "../records/readLatestPunch";
import type { PunchFlags } from "../rules/flags";
import { getRunningBreak, isClockedIn, isOnBreak } from "../rules/punchState";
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

const NEXT_DAY = 14 * ONE_HOUR_IN_SECONDS;

/** Whether the clock-in is so long ago that people have most likely come for another day. */
export const isNextDay = ({ latestClockPunch: punch }: ClockedPerson, now = nowInSeconds()): boolean =>
  now - (punch?.clockInTimestamp ?? now) >= NEXT_DAY;

/**
 * The actions that people may have forgotten, the most likely one first. Whoever has been on a break for hours may have gone
 * home in it.
 */
export const getForgottenActions = (
  person: ClockedPerson,
  allowBreaks: boolean,
  now = nowInSeconds(),
): readonly ClockAction[] => {
  const actions = getClockActions(person, allowBreaks);
  const breakStart = getRunningBreak(person.latestClockPunch)?.startTimestamp ?? now;
  if (!isOnBreak(person) || now - breakStart < SIX_HOUR_SECONDS) return actions;
  return isNextDay(person, now) ? ["CLOCK_OUT", ...actions] : [...actions, "CLOCK_OUT"];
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
  const runningBreak = getRunningBreak(latestPunch);
  const began = runningBreak?.startTimestamp ?? latestPunch?.clockInTimestamp;
  // The device's clock may have been set back since the start, and nothing can end before it has begun.
  const at = action === "CLOCK_IN" ? shown : Math.max(shown, began ?? 0);
  switch (action) {
    case "CLOCK_IN":
      return clockIn(commit, { personId, clockInTimestamp: at, flags, photo, manualInNote: note });
    case "CLOCK_OUT":
      return clockOut(commit, {
        id: punchId,
        shiftActivityId: runningBreak?.id,
        clockOutTimestamp: at,
        flags,
        photo,
        manualOutNote: note,
      });
    case "BREAK_IN":
      return startBreak(commit, { clockPunchId: punchId, startTimestamp: at, photo, manualStartNote: note });
    case "BREAK_OUT":
      return endBreak(commit, { id: runningBreak?.id ?? "", endTimestamp: at, photo, manualEndNote: note });
  }
};
