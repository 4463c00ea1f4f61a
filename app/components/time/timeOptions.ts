import { type DateTime, fromSeconds, now, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { t } from "../../core/translator";

/** Times to choose from, in unix seconds and rising, each with the text that stands for it. */
interface TimeOptions {
  readonly values: readonly number[];
  readonly labels: readonly string[];
  /** The time that is chosen at first. */
  readonly selectedTimestamp: number;
}

const STEP = 15 * ONE_MINUTE_IN_SECONDS;
const TIME = "hh:mm A";

/** Their labels follow the language. */
const DAYS = {
  TODAY: {
    enum: "TODAY",
    get label() {
      return t("Today");
    },
  },
  TOMORROW: {
    enum: "TOMORROW",
    get label() {
      return t("Tomorrow");
    },
  },
  AFTER_TOMORROW: {
    enum: "AFTER_TOMORROW",
    get label() {
      return t("After Tomorrow");
    },
  },
} as const;
type Day = (typeof DAYS)[keyof typeof DAYS];

/** The quarter hour that it is now, or the next one. They are the same in all zones. */
const roundToNextIntervalTimestamp = (): number => Math.ceil(now().startOf("minute").unix() / STEP) * STEP;

/** The midnight that ends today, or another day. On two days a year that isn't after 24 hours. */
const endOfDay = (day: DateTime, daysAhead = 0): number =>
  day
    .add(daysAhead + 1, "day")
    .startOf("day")
    .unix();

const customLabelCreator = (day: Day, time: DateTime): string => {
  const isToday = day === DAYS.TODAY;
  const clockTime = time.format("HH:mm");
  if (clockTime === "00:00")
    return isToday ? t("12:00 Midnight") : t("12:00 Midnight %{label}", { label: day.label });
  if (clockTime === "12:00")
    return isToday ? t("12:00 Noon") : t("12:00 Noon %{label}", { label: day.label });
  return `${time.format(TIME)} ${day.label}`;
};

/** The midnight that ends a day still counts as that day. */
const calculateLabel = (value: number): string => {
  const getDay = () => {
    if (value <= endOfDay(now())) return DAYS.TODAY;
    return value <= endOfDay(now(), 1) ? DAYS.TOMORROW : DAYS.AFTER_TOMORROW;
  };
  return customLabelCreator(getDay(), fromSeconds(value));
};

/** All quarter hours from one time to another, or to the first one after that. */
const listQuarters = (start: number, end: number): readonly number[] =>
  Array.from({ length: Math.ceil((end - start) / STEP) + 1 }, (_, index) => start + STEP * index);

/** From the next quarter hour to the end of tomorrow, or further where a later time is chosen. */
export const buildTimeRange = (selectedTimestamp?: number | null): TimeOptions => {
  const start = roundToNextIntervalTimestamp();
  const values = listQuarters(start, Math.max(selectedTimestamp ?? 0, endOfDay(now(), 1)));
  return {
    values,
    labels: values.map(calculateLabel),
    selectedTimestamp: selectedTimestamp || start,
  };
};

/** All quarter hours of a day, and its last second. */
export const buildDayTimeRange = (timestamp: number): TimeOptions => {
  const day = fromSeconds(timestamp);
  const values = [...listQuarters(day.startOf("day").unix(), endOfDay(day) - STEP), endOfDay(day) - 1];
  const nearest = values.reduce((best, value) =>
    Math.abs(value - timestamp) < Math.abs(best - timestamp) ? value : best,
  );
  return {
    values,
    labels: values.map((value) => fromSeconds(value).format(TIME)),
    selectedTimestamp: nearest,
  };
};
