import { type DateTime, now } from "../../core/time";
import { moveToDay } from "./shiftTime";

const HALF_A_DAY = 12;
/** Minutes. Whoever types a time so little after the latest possible one means it, and is told that it is still to come. */
const AHEAD = 15;
/** Hours before midnight. */
const EVENING = 6;
/** The hour from which people no longer speak of the evening before: they begin the new day, and plan for its evening. */
const END_OF_NIGHT = 4;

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

/** Whether "a" or "p" was typed, too, which people also mean when they then correct the time. */
export const hasLetter = ({ hour }: TypedTime): boolean => LETTER.test(hour);

/** The hours of a day that can be meant. "6" is in both halves, "6p", "18" and "06" only in one. */
const listHours = (hour: string, date: DateTime): readonly number[] => {
  const letter = hour.toLowerCase().match(/[ap]/g)?.at(-1);
  const typed = Number.parseInt(letter ? hour.replace(/^\D+/, String(date.hour())) : hour, 10);
  if (Number.isNaN(typed)) return [];
  const morning = typed % HALF_A_DAY;
  const evening = morning + HALF_A_DAY;
  if (letter) return [letter === "a" ? morning : evening];
  return typed > HALF_A_DAY || hour.startsWith("0") ? [typed] : [morning, evening];
};

interface Known {
  /** The earliest possible time. */
  readonly startDate?: DateTime;
  /** The latest possible time. It goes with an earliest one, and any day between both can be meant. */
  readonly endDate?: DateTime;
  /** When it most likely was. */
  readonly likelyDates?: readonly DateTime[];
  /** Without likely times, the nearest to this one is meant. By itself that is `date`. */
  readonly near?: DateTime;
  /** Somebody has chosen this day, and means it if that is possible. */
  readonly chosenDay?: DateTime | null;
  /** The latest possible day, in place of a latest time. */
  readonly lastDay?: DateTime;
}

/**
 * The limits of a time where only the day that is shown tells of its day. Right after midnight it may be of the evening before,
 * unless somebody has chosen the day.
 */
export const limitToShownDay = (shownDay: DateTime, isChosen: boolean): Known => {
  const midnight = shownDay.startOf("day");
  const isEveningNear = !isChosen && midnight.isSame(now(), "day") && now().hour() < END_OF_NIGHT;
  return { startDate: isEveningNear ? midnight.subtract(EVENING, "hour") : midnight, lastDay: shownDay };
};

/**
 * The time that somebody means who types another one over `date`: of the possible ones that which is nearest to a likely one.
 * Later than that counts double, since many leave early and few stay long. Where nothing limits the day, it stays, and only
 * its half changes.
 */
export const setTypedTime = (
  date: DateTime,
  { hour, minute }: TypedTime,
  { startDate, endDate, likelyDates = [], near = date, chosenDay, lastDay }: Known = {},
): DateTime => {
  const withMinute = minute ? date.minute(Number(minute)) : date;
  const hours = listHours(hour, date);
  if (hours.length === 0) return withMinute;
  const latest = lastDay?.endOf("day") ?? endDate?.add(AHEAD, "minute");
  const [first, last] = startDate && latest ? [startDate, latest] : [near, near];
  const dayBefore = first.startOf("day").subtract(1, "day");
  const days = Array.from({ length: last.diff(dayBefore, "day") + 2 }, (_, at) => dayBefore.add(at, "day"));
  const times = days.flatMap((day) => hours.map((each) => day.hour(each).minute(withMinute.minute())));

  // The minute may still be typed.
  const unit = minute?.length === 2 ? "minute" : "hour";
  const possible = times.filter(
    (time) => !startDate?.isAfter(time.endOf(unit)) && !latest?.isBefore(time.startOf(unit)),
  );
  const onChosenDay = chosenDay ? possible.filter((time) => time.isSame(chosenDay, "day")) : [];
  const candidates = [onChosenDay, possible, times].find(({ length }) => length > 0) ?? [];

  const getDoubt = (time: DateTime) =>
    likelyDates.length > 0
      ? Math.min(...likelyDates.map((likely) => Math.max(likely.diff(time), 2 * time.diff(likely))))
      : Math.abs(time.diff(near));
  // Of two that are as likely the later one: whoever clocked in once for two shifts has worked both.
  const [meant = date] = candidates.toReversed().toSorted((one, other) => getDoubt(one) - getDoubt(other));
  return latest ? meant : moveToDay(meant, date);
};
