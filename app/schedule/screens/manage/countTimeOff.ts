import { now } from "../../../core/time";
import { type Connection, getConnectionNodes } from "../../../graphql/client/connections";

const DAYS_OF_A_MONTH = 30;

const getStartOfYear = (): number => now().startOf("year").unix();
const getStartOfLastDays = (): number => now().startOf("day").subtract(DAYS_OF_A_MONTH, "day").unix();

/** When the last 30 days or this year began, whichever is longer ago. */
export const getSummaryStart = (): number => Math.min(getStartOfYear(), getStartOfLastDays());

interface TimeOffEvent {
  readonly scheduleAvailability?: { readonly startTimestamp?: number | null } | null;
}

/** How often somebody was off, by when that began. */
export const getTotalTimeOffRequests = (events: Connection<TimeOffEvent> | null | undefined) => {
  if (!events) return undefined;
  const starts = getConnectionNodes(events).flatMap(
    ({ scheduleAvailability }) => scheduleAvailability?.startTimestamp ?? [],
  );
  const count = (from: number) => starts.filter((start) => start >= from && start <= now().unix()).length;
  return {
    totalRequestsThisMonth: count(getStartOfLastDays()),
    totalRequestsThisYear: count(getStartOfYear()),
  };
};
