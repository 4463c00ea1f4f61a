import { type DateTime, now } from "../../core/time";
import { moveToDay } from "./shiftTime";
import { getHalf, type HalfOfDay, hasHour, hasLetter, listHours, type TypedTime } from "./typedTime";

/** What somebody has said since a picker opened. */
export interface Said {
  /** Of which they speak: that with which the picker opened, until steps or a letter have led to another one. */
  readonly time: DateTime;
  /** They have chosen the hour of `time`. Digits are near to it then, whatever is likely. */
  readonly isHourChosen?: boolean;
  /** Chosen by "AM or PM", also for what is typed next. */
  readonly half?: HalfOfDay;
  /** Another day than at first. */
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
  /** Something is planned for that time, so one that is over today is meant tomorrow. */
  readonly isPlanned?: boolean;
  /** When it most likely was. The chosen day is another one than at first, or null. */
  readonly findLikelyDates?: (chosenDay: DateTime | null) => readonly DateTime[];
}

/** Minutes. Whoever types a time so little after the latest possible one means it, and is told that it is still to come. */
const AHEAD = 15;
/** The hour from which people no longer speak of the evening before: they begin the new day, and plan for its evening. */
const END_OF_NIGHT = 4;
/** Hours. */
const EVENING = 6;

type Span = readonly [from: DateTime, to: DateTime];

const wholeDay = (day: DateTime): Span => [day.startOf("day"), day.endOf("day")];
const workingDay = (day: DateTime): Span => [
  day.startOf("day").hour(5),
  day.startOf("day").hour(16).endOf("hour"),
];

/** Where to look for a time of these hours: in the next span only if none is possible in those before it. */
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
    // A plan that is there already, or an hour, says more.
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
 * The time that somebody means: of the possible ones that which is nearest to a likely one, or else to what is shown. Later
 * than is likely counts double, since many leave early and few stay long.
 */
export function findMeantTime(opened: DateTime, said: Said, known: Known): DateTime {
  const { time, isHourChosen, half, day, typed } = said;
  const { hasDay, startDate, endDate, isPlanned, findLikelyDates } = known;
  const hours = listHours(typed?.hour ?? "", time.hour(), half);
  // Nothing is guessed about what steps have led to.
  if (!typed && hours.includes(time.hour())) return time;

  const minute = typed?.minute ? Number(typed.minute) : time.minute();
  // The minute may still be typed.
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
    // Of two that are as likely the later one: whoever clocked in once for two shifts has worked both.
    .toReversed()
    .toSorted((one, other) => getDoubt(one) - getDoubt(other));
  if (isPlanned && !day && meant.isBefore(startDate, "minute")) return meant.add(1, "day");
  // The hour that comes twice in autumn stays the one that was read.
  if (meant.isSame(time, "day") && meant.hour() === time.hour()) return time.minute(minute);
  return hasDay ? meant : moveToDay(meant, opened);
}

/** What is left of what was said once people go on from the time that they have read. */
export const goOnFrom = (time: DateTime, { day, half, isHourChosen, typed }: Said): Said => ({
  time,
  day,
  half: half && getHalf(time),
  isHourChosen: isHourChosen || hasLetter(typed),
});

/**
 * Writes digits over the time that is shown. Whoever types a new hour corrects the one before, which then says nothing. But a
 * letter also holds for what follows it, and a minute alone leaves the hour as it was read.
 */
export const typeOver = (said: Said, shown: DateTime, typed: TypedTime): Said =>
  hasHour(typed) && !hasLetter(said.typed)
    ? { ...said, time: said.time.minute(shown.minute()), typed }
    : { ...goOnFrom(shown, said), typed };
