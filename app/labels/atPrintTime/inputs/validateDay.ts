import { t } from "../../../core/translator";
import { type DurationDateFields, getDaysFromToday } from "../state/durationDate";

/** Why the day that begins then may not be chosen. A number of days can be so large that there is no such day. */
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
