import {
  type DateTime,
  fromSeconds,
  getTimeToUsingDefaultConfig,
  inTextLanguage,
  now,
  nowInSeconds,
} from "../../core/time";
import { t } from "../../core/translator";

/** "Today at 3:05 PM", or a date when it is further off. */
export const formatCalendarTime = (seconds: number, farFormat = "MMM D, YYYY [@] LT"): string => {
  const date = inTextLanguage(fromSeconds(seconds));
  const texts = { time: date.format("LT"), weekday: date.format("dddd") };
  const days = countDays(date);
  if (days === 0) return t("Today at %{time}", texts);
  if (days === -1) return t("Yesterday at %{time}", texts);
  if (days === 1) return t("Tomorrow at %{time}", texts);
  if (days < 0 && days > -7) return t("Last %{weekday} at %{time}", texts);
  if (days > 0 && days < 7) return t("%{weekday} at %{time}", texts);
  return date.format(farFormat);
};

/** How many days lie between today and that day. Rounded, since days with a clock change are shorter or longer. */
export const countDays = (date: DateTime): number =>
  Math.round(date.startOf("day").diff(now().startOf("day"), "day", true));

/** How far off a time is, such as "in 25m". */
export const getRelativeDate = (timestamp: number | null | undefined, emptyText = ""): string =>
  timestamp == null ? emptyText : getTimeToUsingDefaultConfig(fromSeconds(timestamp));

/** "Due: Wednesday, May 20, 2026 3:05 PM" */
export const getToastMessage = (
  label: string,
  timestamp: number | null | undefined,
  emptyText = "",
): string =>
  timestamp == null ? emptyText : `${label}: ${inTextLanguage(fromSeconds(timestamp)).format("LLLL")}`;

/** All times are unix seconds. */
export interface ListTimes {
  readonly completionTimestamp?: number | null;
  readonly deadlineTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
}

interface PastList extends Pick<ListTimes, "completionTimestamp" | "deadlineTimestamp"> {
  readonly displayTimestamp?: number | null;
}

/** When a past list counts: by its completion if it has no deadline, since it may have been there for days before. */
export const getPastTime = (
  list: PastList,
  time: "displayTimestamp" | "deadlineTimestamp" = "displayTimestamp",
): number | null | undefined => (list.deadlineTimestamp ? null : list.completionTimestamp) ?? list[time];

export interface EndedList extends ListTimes {
  readonly incompleteCount?: number | null;
  readonly workflowInstance?: object | null;
}

/**
 * Whether the list was submitted with nothing left open. The check of a process is done with its temperature, also when
 * nobody has submitted the rest.
 */
export const isListDone = ({ completionTimestamp, incompleteCount, workflowInstance }: EndedList): boolean =>
  Boolean(completionTimestamp) && (!incompleteCount || Boolean(workflowInstance));

/** Says whether a completed list was done in time. */
export const describeCompletion = (list: EndedList): string => {
  const { completionTimestamp, deadlineTimestamp, expireTimestamp } = list;
  if (completionTimestamp) {
    const dateTime = formatCalendarTime(completionTimestamp);
    if (deadlineTimestamp && completionTimestamp > deadlineTimestamp)
      return t("Late %{dateTime}", { dateTime });
    if (!isListDone(list)) return t("Submitted: %{dateTime}", { dateTime });
    return completionTimestamp === deadlineTimestamp ? "" : t("On-Time %{dateTime}", { dateTime });
  }
  return expireTimestamp && nowInSeconds() > expireTimestamp
    ? t("Expired %{dateTime}", { dateTime: formatCalendarTime(expireTimestamp) })
    : "";
};
