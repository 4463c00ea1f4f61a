import { getZoneOffset, nowInSeconds, ONE_DAY_IN_SECONDS } from ".";
import { locale } from "../../platform/locale";

/**
 * Days from now. Some zones agree only for a part of the year, as Denver and Phoenix do in winter. One of these days always
 * lies in the other part.
 */
const YEAR = [0, 120, 240];
const TODAY = [0];

const agrees = (zone: string, days: readonly number[]): boolean =>
  days.every((day) => {
    const time = nowInSeconds() + day * ONE_DAY_IN_SECONDS;
    return getZoneOffset(zone, time) === getZoneOffset(locale.timeZone(), time);
  });

/** Whether this device's clock shows what those of a zone show now. */
export const agreesWithDevice = (zone: string): boolean => agrees(zone, TODAY);

/** The first zone that this device's clock agrees with, if possible all year. If there is none, the first of all. */
export const chooseZone = (zones: readonly string[]): string | undefined =>
  zones.find((zone) => agrees(zone, YEAR)) ?? zones.find(agreesWithDevice) ?? zones[0];
