/*
 * Turns the flags that `getFlags` sets on a punch into sentences. Flags that concern a manager
 * win: their sentences are joined, and a plain remark about the shift's start or end appears just
 * when there are none. A refused clock-in gets its own text, which depends on whether it was too
 * early or had no shift.
 */
import { t } from "../../core/translator";
import { formatTimestamp, SCHEDULE_FORMATS } from "../../schedule/model/dates";
import { getFormattedDurationHoursMinutes, getFormattedDurationMinutes } from "./durations";
import type { PunchFlags } from "./flags";
import { spanOf } from "./shifts";
import type { PunchSettings } from "./types";

export interface FlagMessage {
  readonly message: string;
  /** A manager will look at the punch. */
  readonly hasFlag: boolean;
}

/** Messages that are true both before and after the punch. */
const FLAGGED = {
  noShiftFlag: "Punches without a scheduled shift are flagged for a manager.",
  earlyInFlag:
    "Clocking in more than %{timeLength} before the shift starts at %{start} is flagged for a manager.",
  lateInFlag:
    "Clocking in more than %{timeLength} after the shift started at %{start} is flagged for a manager.",
  earlyOutFlag:
    "Clocking out more than %{timeLength} before the shift ends at %{end} is flagged for a manager.",
  lateOutFlag:
    "Clocking out more than %{timeLength} after the shift ended at %{end} is flagged for a manager.",
  overMaxShift: "Shifts of more than %{longest} are flagged for a manager.",
} as const;

/**
 * Used when nothing is flagged. With a shift start of 1000 and a window of 300, clock-ins from 700
 * to 1299 get one of these, and 1300 is already late.
 */
const IN_TIME = {
  earlyInWithinPunchWindow: "The shift starts at %{start}.",
  lateInWithinPunchWindow: "The shift started at %{start}.",
  earlyOutWithinPunchWindow: "The shift ends at %{end}.",
  lateOutWithinPunchWindow: "The shift ended at %{end}.",
} as const;

const FLAGS = Object.keys(FLAGGED) as readonly (keyof typeof FLAGGED)[];
const FLAGS_IN_TIME = Object.keys(IN_TIME) as readonly (keyof typeof IN_TIME)[];

/** The message about a punch. Null if there is nothing to say. */
export const getMessageForFlag = (
  flags: PunchFlags,
  { punchWindow, maxShiftSeconds }: PunchSettings,
): FlagMessage | null => {
  // Without a shift there are no times to show, but the texts for `noShiftFlag` and `overMaxShift`
  // name neither start nor end.
  const { start, end } = spanOf(flags.shift ?? {});
  // Both settings are in seconds: 900 reads "15 minutes", and 45000 reads "12 hr 30 min".
  const values = {
    timeLength: getFormattedDurationMinutes(punchWindow ?? 0),
    longest: getFormattedDurationHoursMinutes(maxShiftSeconds ?? 0),
    start: formatTimestamp(start, SCHEDULE_FORMATS.TIME),
    end: formatTimestamp(end, SCHEDULE_FORMATS.TIME),
  };
  // Two can hold at once, such as `lateOutFlag` and `overMaxShift`, and the keys' order decides
  // which sentence comes first.
  const flagged = FLAGS.filter((flag) => flags[flag]).map((flag) => t(FLAGGED[flag], values));
  if (flagged.length > 0) return { message: flagged.join(" "), hasFlag: true };
  const inTime = FLAGS_IN_TIME.find((flag) => flags[flag]);
  return inTime ? { message: t(IN_TIME[inTime], values), hasFlag: false } : null;
};

/** The reason why somebody can't clock in. */
export const getBlockEarlyPunchInMessage = (
  { earlyInFlag }: PunchFlags,
  { punchWindow }: PunchSettings,
): string =>
  earlyInFlag
    ? t("You are not allowed to clock in more than %{timeLength} before your shift.", {
        timeLength: getFormattedDurationMinutes(punchWindow ?? 0),
      })
    : t("You do not have a scheduled shift.");
