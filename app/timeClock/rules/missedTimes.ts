import { type DateTime, fromSeconds, roundDownToStartOfMinute } from "../../core/time";
import { t } from "../../core/translator";
import { getLatestShiftActivity, getRunningBreak } from "./punchState";
import { spanOf } from "./shifts";
import type { ClockAction, PunchWithBreaks, ScheduleShift } from "./types";

/** The earliest time that is possible, in unix seconds, and the message for an earlier one. */
interface Limit {
  readonly from: number;
  readonly text: string;
}

export interface Missed {
  /** The event's name in the log. */
  readonly event: string;
  /** What the person did last, and when. Before their first punch there is no time. */
  readonly lastLabel: string;
  readonly lastTime: number | null | undefined;
  readonly limits: readonly Limit[];
  readonly timeLabel: string;
  readonly reasonLabel: string;
  readonly buttonText: string;
}

const after = (time: number | null | undefined): number => (time ? time + 1 : 0);

/**
 * The texts and limits for a forgotten action. `punch` is the person's latest one. The plain buttons need no limits: they
 * take the present time, and `record` lets nothing end before it began.
 */
export const describeMissed = (action: ClockAction, punch: PunchWithBreaks | null | undefined): Missed => {
  const latestBreak = getLatestShiftActivity(punch?.shiftActivities);
  const breakEnd = latestBreak?.endTimestamp;
  const breakStart = getRunningBreak(punch)?.startTimestamp;
  switch (action) {
    case "CLOCK_IN":
      return {
        event: "Forgot to Clock In",
        lastLabel: t("Last clock out:"),
        lastTime: punch?.clockOutTimestamp,
        limits: [
          {
            from: after(punch?.clockOutTimestamp),
            text: t("Date and time must be after your last clock out"),
          },
        ],
        timeLabel: t('Select the correct time for your missed "clock in" time:'),
        reasonLabel: t('You must enter the reason for the missed "clock in" time:'),
        buttonText: t("CLOCK IN"),
      };
    case "CLOCK_OUT":
      return {
        event: "Forgot to Clock Out",
        lastLabel: breakStart ? t("Started break:") : t("Last clock in:"),
        lastTime: breakStart ?? punch?.clockInTimestamp,
        limits: [
          {
            from: after(punch?.clockInTimestamp),
            text: t("Date and time must be after your last clock in"),
          },
          breakStart
            ? {
                // Whoever types that minute left as the break began.
                from: roundDownToStartOfMinute(fromSeconds(breakStart)).unix(),
                text: t("Date and time must be after when your current break started"),
              }
            : { from: breakEnd ?? 0, text: t("Date and time can't be before your last break ended") },
        ],
        timeLabel: t('Select the correct time for your missed "clock out" time:'),
        reasonLabel: t('You must enter the reason for the missed "clock out" time:'),
        buttonText: t("CLOCK OUT"),
      };
    case "BREAK_IN":
      return {
        event: "Forgot to Start Break",
        lastLabel: breakEnd ? t("Ended last break:") : t("Last clock in:"),
        lastTime: breakEnd ?? punch?.clockInTimestamp,
        limits: [
          { from: punch?.clockInTimestamp ?? 0, text: t("Date and time can't be before your last clock in") },
          // An earlier break would never be the latest one, and only that can be ended.
          { from: after(breakEnd), text: t("Date and time must be after when your last break ended") },
        ],
        timeLabel: t('Select the correct time for your missed "start break" time:'),
        reasonLabel: t('You must enter the reason for the missed "start break" time:'),
        buttonText: t("START BREAK"),
      };
    case "BREAK_OUT":
      return {
        event: "Forgot to End Break",
        lastLabel: t("Started break:"),
        lastTime: latestBreak?.startTimestamp,
        limits: [
          {
            from: after(latestBreak?.startTimestamp),
            text: t("Date and time must be after when your current break started"),
          },
        ],
        timeLabel: t('Select the correct time for your missed "end break" time:'),
        reasonLabel: t('You must enter the reason for the missed "end break" time:'),
        buttonText: t("END BREAK"),
      };
  }
};

/** The reason why a time can't be right, or null. It can't be later than `openedAt`, when the form was opened. */
export const findFault = (time: number, openedAt: number, limits: readonly Limit[]): string | null =>
  time > openedAt
    ? t("Date and time can't be in the future")
    : (limits.find(({ from }) => time < from)?.text ?? null);

/** Hours. A shift that begins later after a clock-in is that of the next day. */
const LONGEST_DAY = 13;

/** Leaves out the shifts of the days after the one for which somebody came. */
const findSpansOfDay = (shifts: readonly ScheduleShift[], cameAt: number) => {
  const came = fromSeconds(cameAt);
  // Whoever comes just before midnight comes for the day after it. A shift that begins at midnight is the rest of a night.
  const midnight = came.add(1, "hour").endOf("day").add(1, "second");
  const latest = Math.min(midnight.unix(), came.add(LONGEST_DAY, "hour").unix());
  return shifts.map(spanOf).filter(({ start }) => start <= latest);
};

/**
 * Whoever forgot to clock out has most likely left when their first shift ended, or the last of those that follow it without
 * a gap. Gives `openedAt` if there was none on that day. The shifts are sorted by their start.
 */
export const guessClockOut = (
  shifts: readonly ScheduleShift[],
  openedAt: number,
  { lastTime, limits }: Pick<Missed, "lastTime" | "limits">,
): number => {
  const spans = findSpansOfDay(shifts, lastTime ?? openedAt);
  const goesOn = (time: number) => spans.some(({ start, end }) => start <= time && time < end);
  return spans.find(({ end }) => findFault(end, openedAt, limits) === null && !goesOn(end))?.end ?? openedAt;
};

interface Told {
  readonly lastTime: number | null | undefined;
  readonly openedAt: number;
  /** Another day than today. */
  readonly chosenDay?: DateTime | null;
}

/**
 * When somebody most likely did what they forgot. They came when one of their shifts began, or just now. Unless they have
 * chosen another day, only today counts: yesterday's shift may have been swapped away. They left when one of that day's shifts
 * ended. Without a shift they left soon after they had come, and breaks begin and end soon after the last punch.
 */
export const findLikelyTimes = (
  action: ClockAction,
  shifts: readonly ScheduleShift[],
  { lastTime, openedAt, chosenDay }: Told,
): readonly number[] => {
  if (action === "CLOCK_IN") {
    const day = chosenDay ?? fromSeconds(openedAt);
    const times = [...shifts.map((shift) => spanOf(shift).start), openedAt];
    return times.filter((time) => fromSeconds(time).isSame(day, "day"));
  }
  if (!lastTime) return [];
  const ends = findSpansOfDay(shifts, lastTime).map(({ end }) => end);
  return action === "CLOCK_OUT" && ends.length > 0 ? ends : [lastTime];
};
