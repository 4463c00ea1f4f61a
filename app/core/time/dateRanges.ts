import { type DateTime, fromSeconds, now } from ".";
import { t } from "../translator";

/** Start and end in unix seconds, in the device's time zone. */
export type DateRange = readonly [start: number, end: number];

const range = (start: DateTime, end: DateTime): DateRange => [start.unix(), end.unix()];
const endOfToday = () => now().endOf("day");

export const getAllTimeRange = (): DateRange => [0, endOfToday().unix()];

/** 0 is today alone. */
export const getLastDaysRange = (days = 0): DateRange =>
  range(now().subtract(days, "day").startOf("day"), endOfToday());

export const getYesterdayRange = (): DateRange => {
  const yesterday = now().subtract(1, "day");
  return range(yesterday.startOf("day"), yesterday.endOf("day"));
};

const thisUntilToday = (unit: "week" | "month") => (): DateRange => range(now().startOf(unit), endOfToday());
const last = (unit: "week" | "month") => (): DateRange => {
  const day = now().subtract(1, unit);
  return range(day.startOf(unit), day.endOf(unit));
};

export const getThisWeekRange = thisUntilToday("week");
export const getLastWeekRange = last("week");
export const getThisMonthRange = thisUntilToday("month");
export const getLastMonthRange = last("month");

const SHORT_DATE = "MMM D, YYYY";
const NAMED_DAYS = [7, 14, 30, 60, 90];

/** Ranges up to today have names; others show their dates. */
export function getDateRangeText(start: DateTime | number, end: DateTime | number): string {
  const [from, to] = [start, end].map((bound) =>
    typeof bound === "number" ? fromSeconds(bound) : bound,
  ) as [DateTime, DateTime];
  const dates = `${from.format(SHORT_DATE)} - ${to.format(SHORT_DATE)}`;
  if (!to.isSame(now(), "day")) return from.isSame(to, "day") ? from.format(SHORT_DATE) : dates;
  const days = to.diff(from, "day");
  if (days === 0) return t("Today");
  return NAMED_DAYS.includes(days) ? t("Last %{days} Days", { days }) : dates;
}
