import { t } from "../../../core/translator";
import { type DurationDateFields, getDaysFromToday } from "../state/durationDate";

/**
 * The reason why a day can't be chosen, if there is one. NaN counts as too late: people can enter so many days that
 * there is no such date.
 */
export function validateDay(
  seconds: number,
  { minDate, maxDate }: Pick<DurationDateFields, "minDate" | "maxDate">,
): string | undefined {
  if (seconds < minDate)
    return t("Cannot select a date more than %{count} days in the past", {
      count: -getDaysFromToday(minDate),
    });
  if (seconds <= maxDate) return undefined;
  return t("Cannot select a date beyond %{count} days", { count: getDaysFromToday(maxDate) });
}
