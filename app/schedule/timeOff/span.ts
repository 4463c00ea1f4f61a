import { t } from "../../core/translator";
import {
  areTimestampsAllDay,
  areTimestampsOnSameDay,
  formatTimeRange,
  formatTimestamp,
  SCHEDULE_FORMATS,
} from "../model/dates";

interface Span {
  readonly startTimestamp: number;
  readonly endTimestamp: number;
}

/** The last second of the span, so that an end at midnight belongs to the day before. */
export const getLastMoment = ({ startTimestamp, endTimestamp }: Span): number =>
  Math.max(startTimestamp, endTimestamp - 1);

interface Bound {
  readonly day: string;
  /** Empty for whole days. */
  readonly time: string;
}

/** The day of a span, or its first and its last, each with the time to show. */
export const getBounds = (span: Span): readonly [Bound, Bound?] => {
  const { startTimestamp, endTimestamp } = span;
  const last = getLastMoment(span);
  const isAllDay = areTimestampsAllDay(startTimestamp, endTimestamp);
  const writeDay = (timestamp: number) => formatTimestamp(timestamp, SCHEDULE_FORMATS.DAY);
  const writeTime = (timestamp: number) =>
    isAllDay ? "" : formatTimestamp(timestamp, SCHEDULE_FORMATS.TIME);
  if (areTimestampsOnSameDay(startTimestamp, last)) {
    const time = isAllDay ? t("all day") : formatTimeRange(startTimestamp, endTimestamp);
    return [{ day: writeDay(startTimestamp), time }];
  }
  return [
    { day: writeDay(startTimestamp), time: writeTime(startTimestamp) },
    { day: writeDay(last), time: writeTime(endTimestamp) },
  ];
};

/** The span in one line: "Wed, Mar 11, all day" or "Wed, Mar 11, 9:00 AM – Fri, Mar 13, 1:00 PM" */
export const getTimeOffTimeFrame = ({ startTimestamp, endTimestamp }: Partial<Nullable<Span>>): string =>
  startTimestamp == null || endTimestamp == null
    ? ""
    : getBounds({ startTimestamp, endTimestamp })
        .map((bound) => [bound?.day, bound?.time].filter(Boolean).join(", "))
        .join(" – ");

type Nullable<T> = { readonly [Key in keyof T]: T[Key] | null };
