import {
  fromSeconds,
  getTimeToUsingDefaultConfig,
  inTextLanguage,
  now,
  nowInSeconds,
  ONE_MINUTE_IN_SECONDS,
} from "../../core/time";
import { t } from "../../core/translator";
import { formatCalendarTime, type ListTimes } from "./listTimes";

export const DUE_STATUS = { NOT_DUE: "NOT_DUE", DUE_SOON: "DUE_SOON", PAST_DUE: "PAST_DUE" } as const;
export type DueStatus = (typeof DUE_STATUS)[keyof typeof DUE_STATUS];

interface DueList extends Pick<ListTimes, "completionTimestamp" | "deadlineTimestamp"> {
  /** The item that a sub-list belongs to. The sub-list is done as soon as this item is. */
  readonly sourceItemResult?: { readonly completionTimestamp?: number | null } | null;
}

/** Drops the seconds: a list due at 10:00:30 is shown as due at 10:00, and late from then on. */
const toMinute = (seconds: number): number => seconds - (seconds % ONE_MINUTE_IN_SECONDS);

export const isPastDue = ({ completionTimestamp, deadlineTimestamp, sourceItemResult }: DueList): boolean =>
  Boolean(deadlineTimestamp) &&
  (completionTimestamp || sourceItemResult?.completionTimestamp || nowInSeconds()) >
    toMinute(deadlineTimestamp ?? 0);

export const deriveDueStatus = (
  { completionTimestamp, deadlineTimestamp }: DueList,
  windowMinutes: number,
): DueStatus => {
  if (!deadlineTimestamp) return DUE_STATUS.NOT_DUE;
  const seconds = nowInSeconds();
  const deadline = toMinute(deadlineTimestamp);
  if (seconds > deadline - windowMinutes * ONE_MINUTE_IN_SECONDS && seconds < deadline)
    return DUE_STATUS.DUE_SOON;
  return (completionTimestamp || seconds) >= deadline ? DUE_STATUS.PAST_DUE : DUE_STATUS.NOT_DUE;
};

/**
 * "3:05 pm (in 25m)", and on another day "Mon 3:05 pm (2d ago)". Without a deadline, a list that is still to appear says
 * when it does, or people would take it for a second one of today's.
 */
export const buildDeadlineText = (
  deadlineTimestamp: number | null | undefined,
  displayTimestamp?: number | null,
): string => {
  if (!deadlineTimestamp)
    return displayTimestamp && displayTimestamp > nowInSeconds()
      ? formatCalendarTime(displayTimestamp)
      : t("No Deadline");
  const deadline = fromSeconds(toMinute(deadlineTimestamp));
  const format = deadline.isSame(now(), "day") ? "h:mm a" : "ddd h:mm a";
  return `${inTextLanguage(deadline).format(format)} (${getTimeToUsingDefaultConfig(deadline)})`;
};
