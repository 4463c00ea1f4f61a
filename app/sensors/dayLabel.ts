import { fromSeconds, inTextLanguage, now } from "../core/time";
import { t } from "../core/translator";

/** A day as "Today", or as its date. */
export const getDayLabel = (timestamp: number | null | undefined): string => {
  const day = fromSeconds(timestamp ?? 0);
  return day.isSame(now(), "day") ? t("Today") : inTextLanguage(day).format("ll");
};
