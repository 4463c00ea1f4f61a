import { nowInSeconds, ONE_DAY_IN_SECONDS, ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../core/time";
import { t } from "../core/translator";
import { NO_READING_VALUE } from "./constants";

interface Span {
  /** Seconds. If left out, the time from the start until the end, or until now. */
  readonly duration?: number | null;
  readonly start?: number | null;
  readonly end?: number | null;
  /** Shown where there is neither a duration nor a start. */
  readonly blankValue?: string;
}

const getSeconds = ({ duration, start, end }: Span): number | null => {
  if (duration != null) return Math.abs(duration);
  return start == null ? null : Math.abs((end ?? nowInSeconds()) - start);
};

/** A duration such as "1 day 2 hours 5 minutes". It is never less than a minute. */
export const formatDuration = (span: Span): string => {
  const seconds = getSeconds(span);
  if (seconds === null) return span.blankValue ?? NO_READING_VALUE;
  const days = Math.floor(seconds / ONE_DAY_IN_SECONDS);
  const hours = Math.floor((seconds % ONE_DAY_IN_SECONDS) / ONE_HOUR_IN_SECONDS);
  const minutes = Math.floor((seconds % ONE_HOUR_IN_SECONDS) / ONE_MINUTE_IN_SECONDS);
  return [
    days > 0 && t({ one: "%{count} day", other: "%{count} days" }, { count: days }),
    hours > 0 && t({ one: "%{count} hour", other: "%{count} hours" }, { count: hours }),
    (minutes > 0 || seconds < ONE_MINUTE_IN_SECONDS) &&
      t({ one: "%{count} minute", other: "%{count} minutes" }, { count: Math.max(1, minutes) }),
  ]
    .filter(Boolean)
    .join(" ");
};
