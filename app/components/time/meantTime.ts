import { type DateTime, now } from "../../core/time";
import { moveToDay } from "./shiftTime";
import { getHalf, type HalfOfDay, hasHour, hasLetter, listHours, type TypedTime } from "./typedTime";

/**
 * What somebody has said since a picker opened. For example, it opened at 10:30 AM, they stepped to 3:30 PM, and then typed
 * "6". That means 6:30 PM, and without the steps 6:30 AM.
 */
export interface Said {
  /** 3:30 PM, and without steps or a letter the time with which the picker opened. */
  readonly time: DateTime;
  /** They have chosen the hour, by steps or a letter. "6" is near to it then, also if their shift ended at 6 AM. */
  readonly isHourChosen?: boolean;
  /** Chosen with "AM or PM". It also holds for what is typed next. */
  readonly half?: HalfOfDay;
  /** The day to which they have stepped, if it isn't the first one. */
  readonly day?: DateTime;
  readonly typed?: TypedTime;
}

/** What is known of a time before anybody says something. */
export interface Known {
  /** The time of a day that is shown, and not just a time of day. */
  readonly hasDay: boolean;
  /** The earliest time that the owner accepts. Earlier days are not offered. */
  readonly startDate?: DateTime;
  /** The latest time that the owner accepts. What somebody types may then lie on any day from the start date on. */
  readonly endDate?: DateTime;
  /** The time of something planned: at 3 PM, "2" means 2 PM tomorrow. */
  readonly isPlanned?: boolean;
  /** When it most likely was, such as at the end of a shift. `chosenDay` is null until people step to another day. */
  readonly findLikelyDates?: (chosenDay: DateTime | null) => readonly DateTime[];
}

/** Minutes. At 9:30, "935" still means 9:35, and people are told that this is to come. */
const AHEAD = 15;
/** At 1 AM, "11" means 11 PM of the evening before, if only the day is known. From this hour on it means 11 AM. */
const END_OF_NIGHT = 4;
/** How many hours ago that evening may be. */
const EVENING = 6;

type Span = readonly [from: DateTime, to: DateTime];

const wholeDay = (day: DateTime): Span => [day.startOf("day"), day.endOf("day")];
const workingDay = (day: DateTime): Span => [
  day.startOf("day").hour(5),
  day.startOf("day").hour(16).endOf("hour"),
];

/** Where to look for one of these hours, such as 6 and 18. A span counts only if those before it have no possible time. */
function listSpans(opened: DateTime, said: Said, hours: readonly number[], known: Known): readonly Span[] {
  const { time, isHourChosen, half, day, typed } = said;
  const { hasDay, startDate, endDate, isPlanned } = known;
  if (!hasDay) return [[time.subtract(1, "day"), time.add(1, "day")]];
  if (startDate && endDate) {
    // Only an hour that is typed tells of another day.
    if (!hasHour(typed)) return [wholeDay(time)];
    const anyDay: Span = [startDate.subtract(1, "day").startOf("day"), endDate.endOf("day")];
    return day || half ? [wholeDay(day ?? time), anyDay] : [anyDay];
  }
  if (isPlanned) {
    const otherDay = day ?? opened.add(1, "day");
    // In a new plan "2" is 2 PM. In one for 1 AM, or after steps to 1 AM, it is 2 AM.
    const isNew = !opened.isAfter(startDate) && !isHourChosen;
    const spans = isNew ? [workingDay(otherDay), wholeDay(otherDay)] : [wholeDay(otherDay)];
    return day ? spans : [wholeDay(hours.length > 1 ? time : opened), ...spans];
  }
  const isNight = !startDate && !day && opened.isSame(now(), "day") && now().hour() < END_OF_NIGHT;
  const [from, to] = wholeDay(day ?? opened);
  return [[isNight ? now().subtract(EVENING, "hour") : from, to]];
}

const listTimes = ([from, to]: Span, hours: readonly number[], minute: number): readonly DateTime[] => {
  const days = Array.from({ length: to.diff(from.startOf("day"), "day") + 1 }, (_, at) =>
    from.startOf("day").add(at, "day"),
  );
  const times = days.flatMap((day) => hours.map((hour) => day.hour(hour).minute(minute)));
  return times.filter((time) => !time.isBefore(from) && !time.isAfter(to));
};

/**
 * The time that somebody means: the possible one that is nearest to a likely time, or else to `said.time`. After a shift until
 * 6 PM, "1130" is 11:30 AM and not PM: what is later counts double, since many leave early and few stay long.
 */
export function findMeantTime(opened: DateTime, said: Said, known: Known): DateTime {
  const { time, isHourChosen, half, day, typed } = said;
  const { hasDay, startDate, endDate, isPlanned, findLikelyDates } = known;
  const hours = listHours(typed?.hour ?? "", time.hour(), half);
  // A time to which people have stepped is taken as it is.
  if (!typed && hours.includes(time.hour())) return time;

  const minute = typed?.minute ? Number(typed.minute) : time.minute();
  // "6" may still become "630".
  const unit = typed && typed.minute?.length !== 2 ? "hour" : "minute";
  const latest = endDate?.add(AHEAD, "minute");
  const isPossible = (date: DateTime) =>
    !startDate?.isAfter(date.endOf(unit)) && !latest?.isBefore(date.startOf(unit));
  const found = listSpans(opened, said, hours, known).map((span) => listTimes(span, hours, minute));
  const candidates = [...found.map((times) => times.filter(isPossible)), found.at(-1) ?? []];

  const likelyDates = isHourChosen ? [] : (findLikelyDates?.(day ?? null) ?? []);
  const getDoubt = (date: DateTime) =>
    likelyDates.length > 0
      ? Math.min(...likelyDates.map((likely) => Math.max(likely.diff(date), 2 * date.diff(likely))))
      : Math.abs(date.diff(time));
  const [meant = time] = (candidates.find(({ length }) => length > 0) ?? [])
    // Of two times that are as likely, the later one: whoever clocked in once for two shifts has worked both.
    .toReversed()
    .toSorted((one, other) => getDoubt(one) - getDoubt(other));
  if (isPlanned && !day && meant.isBefore(startDate, "minute")) return meant.add(1, "day");
  // The hour that comes twice in autumn stays the one that was read.
  if (meant.isSame(time, "day") && meant.hour() === time.hour()) return time.minute(minute);
  return hasDay ? meant : moveToDay(meant, opened);
}

/** People go on from the time that is shown. After "6p" that is 6 PM: the digits are done with, and the hour is chosen. */
export const goOnFrom = (time: DateTime, { day, half, isHourChosen, typed }: Said): Said => ({
  time,
  day,
  half: half && getHalf(time),
  isHourChosen: isHourChosen || hasLetter(typed),
});

/**
 * Writes digits over the time that is shown. Over 11:45 AM, "7" means 7:45 AM. A "4" that corrects it means 4:45 PM, which is
 * nearest to 11:45 AM. But after "7a" it means 4:45 AM, and ":30" alone changes 7:45 to 7:30.
 */
export const typeOver = (said: Said, shown: DateTime, typed: TypedTime): Said =>
  hasHour(typed) && !hasLetter(said.typed)
    ? { ...said, time: said.time.minute(shown.minute()), typed }
    : { ...goOnFrom(shown, said), typed };
