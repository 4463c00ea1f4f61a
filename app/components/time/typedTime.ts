import type { DateTime } from "../../core/time";
import { changeHalfOfDay } from "./shiftTime";

const HALF_A_DAY = 12;
const DAY = 24;

/** Hours. Few leave longer before the end of their shift, or stay longer after it. */
const LONGEST_GAP = 4;

/** Hours. The likely time counts as so much nearer than the one shown. With more, a "12" over noon would mean midnight. */
const HEAD_START = 1.25;

/** What somebody has typed so far of a time such as "130", "1:30 pm", "1630" or "16.30". */
export interface TypedTime {
  /** With the sign and letters behind it, if there are some. Nothing else if just the minute is typed. */
  readonly hour: string;
  /** Missing as long as the next digit may belong to the hour. */
  readonly minute?: string;
}

/** Of three digits, the last two are the minute, if there is such a minute. */
const TYPED_TIME = /^[^\d:]*((?:\d(?=[0-5]\d\D*$)|[01]\d|2[0-3]|\d?)\D*)(.*)/;

/** A digit too many, or one that makes the minute too large, begins another one. */
const TYPED_MINUTE = /^[0-5]?\d?$|\d$/;

/** Of "am" or "pm". */
const LETTER = /[ap]/i;

export const readTypedTime = (text: string): TypedTime => {
  const [, hour = "", rest = ""] = TYPED_TIME.exec(text) ?? [];
  if (rest === "" && /^[0-2]?$/.test(hour)) return { hour };
  const [letter = ""] = LETTER.exec(rest) ?? [];
  return { hour: hour + letter, minute: TYPED_MINUTE.exec(rest.replaceAll(/\D/g, ""))?.[0] ?? "" };
};

interface Before {
  /** What stood there before anything was typed. */
  readonly first?: DateTime;
  /** Somebody has chosen the day, and means it if that is possible. */
  readonly isDayChosen?: boolean;
  /** What people most likely type in its place, if that is known. */
  readonly likely?: DateTime;
}

/**
 * The time that somebody means who types another one over `date`. The last "a" or "p" of what they type decides, and so does
 * an hour above 12, or with a leading 0. Others are meant in the same half of the day, unless only the other half lies
 * between `startDate` and `endDate`, or at least before the end: from ten on, "6" is six in the evening. "12" is noon or
 * midnight, whichever is nearer.
 *
 * With both a start and an end, the time is meant that is only hours from the one shown: who was planned until noon and types
 * "1130" has left in the morning. That may be on another day: who was planned until ten in the evening and types "130" has left
 * after midnight, and who was planned until midnight and types "1130" before it. The next day is also meant where nothing else
 * is possible.
 *
 * With a likely time, one that is near it comes before one that is near the time shown: who reads the end of their first shift,
 * was planned again until eleven in the evening and types "1115" has worked both. A "245" over three o'clock still means what
 * is so much nearer.
 */
export const setTypedTime = (
  date: DateTime,
  { hour, minute }: TypedTime,
  startDate?: DateTime,
  endDate?: DateTime,
  { first = date, isDayChosen = false, likely = first }: Before = {},
): DateTime => {
  const letter = hour.toLowerCase().match(/[ap]/g)?.at(-1);
  const number = Number.parseInt(letter ? hour.replace(/^\D+/, String(date.hour())) : hour, 10);
  const typed = letter ? (number % HALF_A_DAY) + (letter === "p" ? HALF_A_DAY : 0) : number;
  const withMinute = minute ? date.minute(Number(minute)) : date;
  if (Number.isNaN(typed)) return withMinute;
  const isLimited = startDate !== undefined && endDate !== undefined;
  // Whoever corrects a time that has led to the next day begins again on the day before.
  const before = isLimited && !first.isSame(date, "day") ? first : date;
  const firstHalfEnd = typed === HALF_A_DAY ? HALF_A_DAY / 2 : HALF_A_DAY;
  const half = before.hour() < firstHalfEnd ? 0 : HALF_A_DAY;
  const isCertain = letter !== undefined || typed > HALF_A_DAY || hour.startsWith("0");
  const halves = isCertain ? [typed - (typed % HALF_A_DAY)] : [half, HALF_A_DAY - half];
  const inHalf = (start: number) =>
    before
      .startOf("day")
      .hour(start + (typed % HALF_A_DAY))
      .minute(withMinute.minute());
  const times = halves.map(inHalf);
  const nextDay = inHalf(DAY + Math.min(...halves));
  const dayBefore = inHalf(Math.max(...halves) - DAY);
  const getGap = (time: DateTime, other: DateTime) => {
    // In days people go by the clock, also in the night in which it changes.
    const gap = Math.abs(time.diff(other.startOf("minute"), "day", true)) * DAY;
    return isDayChosen || gap > LONGEST_GAP ? Infinity : gap;
  };
  const getDoubt = (time: DateTime) => Math.min(getGap(time, likely), getGap(time, first) + HEAD_START);
  // Whoever has typed "830am" though the evening was nearer still means the morning when they correct it to "845".
  const otherHalf = changeHalfOfDay(date);
  const isHalfChosen =
    !date.isSame(first) &&
    getDoubt(otherHalf) < getDoubt(date) &&
    !startDate?.isAfter(otherHalf) &&
    !endDate?.isBefore(otherHalf);
  const near = [...(isHalfChosen ? [] : times), nextDay, dayBefore]
    .filter((time) => getDoubt(time) < Infinity)
    .toSorted((one, other) => getDoubt(one) - getDoubt(other));
  const inOrder = [...near, ...times, nextDay];
  // The minute may still be typed.
  const unit = minute?.length === 2 ? "minute" : "hour";
  const notTooLate = (isLimited ? inOrder : times).filter((time) => !endDate?.isBefore(time.startOf(unit)));
  const time =
    notTooLate.find((one) => !startDate?.isAfter(one.endOf(unit))) ?? notTooLate[0] ?? times[0] ?? date;
  return unit === "hour" && startDate?.isSame(time, "hour") && startDate.isAfter(time) ? startDate : time;
};
