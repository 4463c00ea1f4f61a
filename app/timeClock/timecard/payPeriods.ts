import { isRecord, type JsonRecord } from "../../core/records/json";
import { type DateTime, inTextLanguage, onDay, onDayInZone } from "../../core/time";
import { formatInTwoDigitString } from "../../core/time/durations";
import { type LocationTime, timeUtils } from "../../core/time/locationTime";

/** The company's settings for pay periods. */
export interface PayPeriodSettings extends Omit<LocationTime, "language"> {
  readonly payPeriod: string | null;
  /** A JSON text, with different fields for each kind of period. */
  readonly payPeriodData: string | null;
}

export interface PayPeriod {
  /** 1 is the current period, and older ones have higher numbers. */
  readonly id: number;
  /** The period as text: "Mar 2, 2026 - Mar 15, 2026". Empty if the company has no pay periods. */
  readonly value: string;
  /** Business days, such as "2026-03-08". */
  readonly firstDay: string;
  readonly lastDay: string;
}

/** The days on which periods begin. Each has a number, without gaps. */
interface Starts {
  /** The number of the latest start up to this day. */
  readonly reachedOn: (day: DateTime) => number;
  readonly at: (position: number) => DateTime;
}

const every = (days: number, anchor: DateTime): Starts => ({
  reachedOn: (day) => Math.floor(day.diff(anchor, "day") / days),
  at: (position) => anchor.add(position * days, "day"),
});

const FIRST_MONTH = onDay("1970-01-01");

/**
 * Periods that begin on fixed days of the month. In a shorter month such a day falls on the last one, and `reachedOn`
 * counts it from the next day on.
 */
const inEachMonth = (...days: readonly number[]): Starts => {
  const sorted = days.toSorted((a, b) => a - b);
  return {
    reachedOn: (day) =>
      day.diff(FIRST_MONTH, "month") * days.length + sorted.filter((start) => start <= day.date()).length - 1,
    at: (position) => {
      const month = FIRST_MONTH.add(Math.floor(position / days.length), "month");
      const start = sorted.at(position % days.length) ?? 1;
      return month.date(Math.min(start, month.daysInMonth()));
    },
  };
};

const A_SUNDAY = onDay("2026-03-08");

const findStarts = (payPeriod: string | null, data: JsonRecord): Starts | null => {
  const numberOf = (name: string) => Number(data[name] ?? Number.NaN);
  switch (payPeriod) {
    case "weekly":
      return every(7, A_SUNDAY.add(numberOf("day"), "day"));
    case "biweekly":
      return every(14, onDay(String(data.next)));
    case "twiceamonth":
      return inEachMonth(numberOf("day1"), numberOf("day2"));
    case "monthly":
      return inEachMonth(numberOf("day"));
    default:
      return null;
  }
};

const parseData = (text: string | null): JsonRecord => {
  try {
    const data: unknown = JSON.parse(text ?? "");
    return isRecord(data) ? data : {};
  } catch {
    return {};
  }
};

const DAY = "YYYY-MM-DD";

const LAST_DAYS = 30;

/**
 * The pay periods from that time on up to the current one, which comes first. For a company without any, the last 30
 * days.
 */
export const payPeriods = (
  settings: PayPeriodSettings,
  now: number,
  fromTimestamp = now,
): readonly PayPeriod[] => {
  const { getDay } = timeUtils(settings);
  const today = onDay(getDay(now));
  const starts = findStarts(settings.payPeriod, parseData(settings.payPeriodData));
  if (!starts?.at(0).isValid())
    return [
      {
        id: 1,
        value: "",
        firstDay: today.subtract(LAST_DAYS - 1, "day").format(DAY),
        lastDay: today.format(DAY),
      },
    ];

  const write = (day: DateTime) => inTextLanguage(day).format("MMM D, YYYY");
  const current = starts.reachedOn(today);
  const count = current - starts.reachedOn(onDay(getDay(fromTimestamp))) + 1;
  return Array.from({ length: count }, (_, at) => {
    const first = starts.at(current - at);
    const last = starts.at(current - at + 1).subtract(1, "day");
    return {
      id: at + 1,
      value: `${write(first)} - ${write(last)}`,
      firstDay: first.format(DAY),
      lastDay: last.format(DAY),
    };
  });
};

/** All business days of a period. */
export const getDays = ({ firstDay, lastDay }: PayPeriod): readonly string[] => {
  const first = onDay(firstDay);
  return Array.from({ length: onDay(lastDay).diff(first, "day") + 1 }, (_, at) =>
    first.add(at, "day").format(DAY),
  );
};

/** From the start of the first business day to the end of the last one, which may be in the next morning. */
export const getPayPeriodStartAndEndTimestamps = (
  { firstDay, lastDay }: PayPeriod,
  { timezone, dayStartHour }: Omit<LocationTime, "language">,
) => {
  const startOf = (day: string) =>
    onDayInZone(`${day}T${formatInTwoDigitString(dayStartHour)}:00`, timezone).unix();
  return {
    payPeriodStartTimestamp: startOf(firstDay),
    payPeriodEndTimestamp: startOf(onDay(lastDay).add(1, "day").format(DAY)) - 1,
  };
};
