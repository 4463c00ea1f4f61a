import { now } from "../../../core/time";
import { type Connection, getConnectionNodes } from "../../../graphql/client/connections";

const DAYS_OF_A_MONTH = 30;

const getStartOfYear = (): number => now().startOf("year").unix();
const getStartOfLastDays = (): number => now().startOf("day").subtract(DAYS_OF_A_MONTH, "day").unix();

/** The start of the last 30 days or of this year, whichever is earlier. */
export const getSummaryStart = (): number => Math.min(getStartOfYear(), getStartOfLastDays());

interface TimeOffEvent {
  readonly scheduleAvailability?: { readonly startTimestamp?: number | null } | null;
}

/** How often somebody was off in the last 30 days and this year. What counts is when each time off began. */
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
