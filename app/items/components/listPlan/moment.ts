import { fromSeconds } from "../../../core/time";
import { addInterval, findIntervalUnit, type Interval } from "../../../core/time/intervals";
import { t } from "../../../core/translator";

/** When a list is due or expires: an interval after its display time, or a time in unix seconds. Null means never. */
export type Moment = Interval | number | null;

const PERIODS = {
  Minutes: { one: "%{count} Minute", other: "%{count} Minutes" },
  Hours: { one: "%{count} Hour", other: "%{count} Hours" },
  Days: { one: "%{count} Day", other: "%{count} Days" },
  Weeks: { one: "%{count} Week", other: "%{count} Weeks" },
  Months: { one: "%{count} Month", other: "%{count} Months" },
} as const;

const describe = (moment: Moment, tellPeriod: (period: string) => string): string => {
  if (moment === null) return t("Never");
  if (typeof moment === "number") return fromSeconds(moment).format("MMM D, YYYY @h:mm A");
  const [count, unit] = moment;
  return tellPeriod(t(PERIODS[unit], { count }));
};

/** A count of 0 means never, since nothing is due the moment it appears. */
export const getDueTimeDescription = (moment: Moment): string =>
  describe(typeof moment === "object" && moment?.[0] === 0 ? null : moment, (period) =>
    t("within %{period}", { period }),
  );

export const getExpiryTimeDescription = (moment: Moment): string =>
  describe(moment, (period) => t("after %{period}", { period }));

/** Unix seconds, for a list with the display time `from`. */
export const getAbsoluteTime = (moment: Moment, from: number): number | null =>
  moment === null || typeof moment === "number" ? moment : addInterval(fromSeconds(from), moment).unix();

/** Reads a template's default from the parameters of a path. Undefined when there is none; a count of 0 means never. */
export const readMoment = (count: unknown, unit: unknown): Interval | null | undefined => {
  const known = typeof unit === "string" ? findIntervalUnit(unit) : undefined;
  if (!known || typeof count !== "number" || count < 0) return undefined;
  return count === 0 ? null : [count, known];
};
