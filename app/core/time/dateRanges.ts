import { type DateTime, fromSeconds, now } from ".";
import { t } from "../translator";

/** Start and end in unix seconds, in the device's time zone. */
export type DateRange = readonly [start: number, end: number];

const getEndOfToday = (): number => now().endOf("day").unix();

export const getAllTimeRange = (): DateRange => [0, getEndOfToday()];

/** 0 is today alone. */
export const getLastDaysRange = (days = 0): DateRange => [
  now().subtract(days, "day").startOf("day").unix(),
  getEndOfToday(),
];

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
