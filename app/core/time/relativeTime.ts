import { ONE_DAY_IN_SECONDS, ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from ".";
import { getTime } from "./serverTime";

export type RelativeTimeLanguage = "en" | "es";

const UNITS = [
  { milliseconds: 365.25 * ONE_DAY_IN_SECONDS * 1000, en: "yr", es: "año" },
  { milliseconds: 30.4375 * ONE_DAY_IN_SECONDS * 1000, en: "mo", es: "mes" },
  { milliseconds: 7 * ONE_DAY_IN_SECONDS * 1000, en: "w", es: "sem" },
  { milliseconds: ONE_DAY_IN_SECONDS * 1000, en: "day", es: "dia" },
  { milliseconds: ONE_HOUR_IN_SECONDS * 1000, en: "hr", es: "hr" },
  { milliseconds: ONE_MINUTE_IN_SECONDS * 1000, en: "min", es: "min" },
  { milliseconds: 1000, en: "sec", es: "seg" },
  { milliseconds: 1, en: "ms", es: "ms" },
] as const;

/** In at most two neighbouring units, the second one rounded: "1 hr and 30 min". */
const spanIn = (milliseconds: number, language: RelativeTimeLanguage): string => {
  const at = UNITS.findIndex((unit) => milliseconds >= unit.milliseconds);
  const large = UNITS[at];
  if (!large) return `0 ${UNITS.at(-1)![language]}`;
  const small = UNITS[at + 1];
  if (!small) return `${Math.round(milliseconds)} ${large[language]}`;

  const count = Math.floor(milliseconds / large.milliseconds);
  const rest = Math.round((milliseconds - count * large.milliseconds) / small.milliseconds);
  // Rounding may fill the large unit: 59.6 minutes after one hour are two hours.
  if (rest * small.milliseconds >= large.milliseconds) return `${count + 1} ${large[language]}`;
  const whole = `${count} ${large[language]}`;
  return rest === 0 ? whole : `${whole} and ${rest} ${small[language]}`;
};

/** How long ago something happened, or how far ahead it lies. The times are in milliseconds. */
export const relativeTimeFormat = (
  time: number,
  language: RelativeTimeLanguage = "en",
  now: number = getTime(),
): string => {
  const difference = now - time;
  const span = spanIn(Math.abs(difference), language);
  if (language === "es") return `${difference < 0 ? "desde" : "hace"} ${span}`;
  return `${span} ${difference < 0 ? "from now" : "ago"}`;
};
