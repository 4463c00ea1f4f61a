/*
 * Builds the address of the finished time-temperature processes for one range, which picks both
 * the time limits and the category, so the two agree.
 */
import { CALENDAR_EVALUATORS, getDisplayTimeRange } from "../../core/time/calendar";
import { LIST_CATEGORY } from "../../listEngine/constants";
import { stringifyQuery } from "../../router/queryString";
import { TIME_TEMP_LOG_HISTORY } from "./paths";

export type ProcessHistoryRange = "TODAY" | "YESTERDAY" | "LAST_7_DAYS";

/** Path of the ended processes that began in these days, by the location's clock. */
export const getProcessHistoryPath = (range: ProcessHistoryRange, timezone: string | null): string => {
  const { start, end } = getDisplayTimeRange(CALENDAR_EVALUATORS[range], timezone);
  // useRangeOfToday looks for startedAfterTimestamp to decide which pair of ends it renews when
  // the day changes.
  const query = {
    completionStatus: "COMPLETE",
    dateRange: LIST_CATEGORY[`TIME_TEMP_LOGS_${range}`],
    startedAfterTimestamp: start,
    startedBeforeTimestamp: end,
  };
  return `${TIME_TEMP_LOG_HISTORY}?${stringifyQuery(query)}`;
};
