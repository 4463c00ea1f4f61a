import {
  type DateTime,
  fromSeconds,
  inTextLanguage,
  ONE_DAY_IN_SECONDS,
  ONE_HOUR_IN_SECONDS,
  ONE_MINUTE_IN_SECONDS,
} from "../../../../core/time";
import { t } from "../../../../core/translator";

/** Seconds between two points of a graph. The names are those of the server. */
const GRANULARITY_TIME = {
  TWENTY_MINUTES: 20 * ONE_MINUTE_IN_SECONDS,
  ONE_HOUR: ONE_HOUR_IN_SECONDS,
  TWELVE_HOURS: 12 * ONE_HOUR_IN_SECONDS,
  ONE_DAY: ONE_DAY_IN_SECONDS,
} as const;
type Granularity = keyof typeof GRANULARITY_TIME;

const ONE_WEEK = 7 * ONE_DAY_IN_SECONDS;
const ONE_MONTH = 30 * ONE_DAY_IN_SECONDS;
const TWO_MONTHS = 2 * ONE_MONTH;

export interface Range {
  /** In seconds. */
  readonly duration: number;
  readonly granularity: Granularity;
  /** Unix seconds. Without it the range ends now. */
  readonly endDate?: number;
}

interface Preset {
  readonly label: string;
  /** Shown on phones. */
  readonly shortLabel: string;
  readonly range: Range;
}

const lastDays = (days: number, granularity: Granularity): Range => ({
  duration: days * ONE_DAY_IN_SECONDS,
  granularity,
});
const PRESETS = [
  lastDays(1, "TWENTY_MINUTES"),
  lastDays(3, "TWENTY_MINUTES"),
  lastDays(7, "ONE_HOUR"),
  lastDays(14, "ONE_HOUR"),
  lastDays(30, "ONE_HOUR"),
] as const;

export const getPresets = (): readonly [Preset, ...Preset[]] => [
  { label: t("1 day"), shortLabel: t("1D"), range: PRESETS[0] },
  { label: t("3 days"), shortLabel: t("3D"), range: PRESETS[1] },
  { label: t("1 week"), shortLabel: t("1W"), range: PRESETS[2] },
  { label: t("2 weeks"), shortLabel: t("2W"), range: PRESETS[3] },
  { label: t("1 month"), shortLabel: t("1M"), range: PRESETS[4] },
];

const getGranularity = (duration: number): Granularity => {
  if (duration >= TWO_MONTHS) return "ONE_DAY";
  if (duration >= ONE_MONTH) return "TWELVE_HOURS";
  return duration >= ONE_WEEK ? "ONE_HOUR" : "TWENTY_MINUTES";
};

/** A range of whole days in this device's time zone. */
export const getCustomRange = (firstDay: DateTime, lastDay: DateTime): Range => {
  const endDate = lastDay.endOf("day").unix();
  const duration = endDate - firstDay.startOf("day").unix();
  return { duration, granularity: getGranularity(duration), endDate };
};

/** When a point was measured, as exactly as its range needs it. */
export const formatPointTime = (time: number, { duration, granularity }: Range): string => {
  const date = inTextLanguage(fromSeconds(time));
  if (granularity === "ONE_DAY") return date.format("MMM D");
  return date.format(duration < ONE_WEEK ? "ddd h:mm a" : "MMM D, h:mm a");
};
