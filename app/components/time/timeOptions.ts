import { fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";

/** Times to choose from, in unix seconds and rising, each with the text that stands for it. */
interface TimeOptions {
  readonly values: readonly number[];
  readonly labels: readonly string[];
  /** What is chosen at first. */
  readonly selectedTimestamp: number;
}

const STEP = 900;
const STEPS_PER_DAY = 96;
const TWO_DAYS = 172_800;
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

/** Sixty minutes are the next hour. */
const buildMomentParams = (newHour: number, newMinute: number) =>
  newMinute === 60 ? { newHour: newHour + 1, newMinute: 0 } : { newHour, newMinute };

/** The quarter hour that it is now, or the next one. */
const roundToNextIntervalTimestamp = (): number => {
  const current = now();
  const { newHour, newMinute } = buildMomentParams(current.hour(), Math.ceil(current.minute() / 15) * 15);
  return current.startOf("day").hour(newHour).minute(newMinute).unix();
};

/** The midnight that ends tomorrow. */
const midnightTomorrowTimestamp = (): number => now().startOf("day").unix() + TWO_DAYS;

const getIntervalCount = (a: number, b: number): number => (a - b) / STEP;

const customLabelCreator = (day: Day, text: string): string => {
  const isToday = day === DAYS.TODAY;
  if (text === "12:00 AM")
    return isToday ? t("12:00 Midnight") : t("12:00 Midnight %{label}", { label: day.label });
  if (text === "12:00 PM") return isToday ? t("12:00 Noon") : t("12:00 Noon %{label}", { label: day.label });
  return `${text} ${day.label}`;
};

/** `todayLast` is the position of the midnight that ends today, which still counts as today. */
const calculateLabel = (i: number, todayLast: number, value: number): string => {
  const getDay = () => {
    if (i <= todayLast) return DAYS.TODAY;
    return i > todayLast + STEPS_PER_DAY ? DAYS.AFTER_TOMORROW : DAYS.TOMORROW;
  };
  return customLabelCreator(getDay(), fromSeconds(value).format(TIME));
};

/** From the next quarter hour to the end of tomorrow, or further where a later time is chosen. */
export const buildTimeRange = (selectedTimestamp?: number | null): TimeOptions => {
  const start = roundToNextIntervalTimestamp();
  const horizon = midnightTomorrowTimestamp();
  const end = Math.max(selectedTimestamp ?? 0, horizon);
  const todayLast = getIntervalCount(horizon, start) - STEPS_PER_DAY;
  const length = Math.ceil(getIntervalCount(end, start) + 1);
  const values = Array.from({ length }, (_, index) => start + STEP * index);
  return {
    values,
    labels: values.map((value, index) => calculateLabel(index, todayLast, value)),
    selectedTimestamp: selectedTimestamp || start,
  };
};

/** All quarter hours of a day, and its last second. */
export const buildDayTimeRange = (timestamp: number): TimeOptions => {
  const start = fromSeconds(timestamp).startOf("day").unix();
  const values = Array.from(
    { length: STEPS_PER_DAY + 1 },
    (_, index) => start + STEP * index - (index === STEPS_PER_DAY ? 1 : 0),
  );
  const nearest = values.reduce((best, value) =>
    Math.abs(value - timestamp) < Math.abs(best - timestamp) ? value : best,
  );
  return {
    values,
    labels: values.map((value) => fromSeconds(value).format(TIME)),
    selectedTimestamp: nearest,
  };
};
