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

/** A device that was never heard counts as older than any limit. */
export const isOlderThan = (timestamp: Timestamp, minutes: number): boolean =>
  timestamp == null || nowInSeconds() - timestamp > minutes * ONE_MINUTE_IN_SECONDS;

/** From this age on, people are told that the device is silent. */
export const isLate = (timestamp: Timestamp): boolean => isOlderThan(timestamp, 20);

/** From this age on, a reading says nothing about the present temperature. */
export const isStale = (timestamp: Timestamp): boolean => isOlderThan(timestamp, 120);

export const getLastReadingText = (timestamp: Timestamp): string => {
  const age = timestamp == null ? t("None yet") : getTimeToUsingDefaultConfig(fromSeconds(timestamp));
  return `${t("Last Reading")}: ${age}`;
};

/** Until when the sensor's alerts are off, in the location's time zone. Null while they are on. */
export const getBlackoutMessage = (
  { isInBlackout, blackoutEndTimestamp: end }: Pick<Sensor, "isInBlackout" | "blackoutEndTimestamp">,
  timezone: string | null,
): string | null => {
  if (!isInBlackout) return null;
  if (end == null) return t("Alerts off");
  // The time may have passed since the server was asked.
  if (end <= nowInSeconds()) return null;
  const time = inZone(end, timezone);
  const isToday = time.isSame(inZone(nowInSeconds(), timezone), "day");
  return t("Alerts off until %{time}", {
    time: inTextLanguage(time).format(isToday ? "h:mm A" : "h:mm A, MMM D"),
  });
};
