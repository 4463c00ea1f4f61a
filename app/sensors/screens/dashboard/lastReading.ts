import {
  fromSeconds,
  getTimeToUsingDefaultConfig,
  inTextLanguage,
  inZone,
  nowInSeconds,
  ONE_MINUTE_IN_SECONDS,
} from "../../../core/time";
import { t } from "../../../core/translator";
import type { Sensor } from "./records";

type Timestamp = number | null | undefined;

/** What was never heard from counts as older than anything. */
export const isOlderThan = (timestamp: Timestamp, minutes: number): boolean =>
  timestamp == null || nowInSeconds() - timestamp > minutes * ONE_MINUTE_IN_SECONDS;

/** People are told of a silence from here on. */
export const isLate = (timestamp: Timestamp): boolean => isOlderThan(timestamp, 20);

/** A reading from then says nothing of how warm a place is now. */
export const isStale = (timestamp: Timestamp): boolean => isOlderThan(timestamp, 120);

export const getLastReadingText = (timestamp: Timestamp): string => {
  const age = timestamp == null ? t("None yet") : getTimeToUsingDefaultConfig(fromSeconds(timestamp));
  return `${t("Last Reading")}: ${age}`;
};

/** Until when a sensor's alerts are off, as the clocks of the location show it. Null while they are on. */
export const getBlackoutMessage = (
  { isInBlackout, blackoutEndTimestamp: end }: Pick<Sensor, "isInBlackout" | "blackoutEndTimestamp">,
  timezone: string | null | undefined,
): string | null => {
  if (!isInBlackout) return null;
  if (end == null) return t("Alerts off");
  // It may have ended since the server was asked.
  if (end <= nowInSeconds()) return null;
  const time = inZone(end, timezone);
  const isToday = time.isSame(inZone(nowInSeconds(), timezone), "day");
  return t("Alerts off until %{time}", {
    time: inTextLanguage(time).format(isToday ? "h:mm A" : "h:mm A, MMM D"),
  });
};
