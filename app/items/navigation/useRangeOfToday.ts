import { useEffect, useRef } from "react";
import { useSelector } from "react-redux";
import { useCurrent } from "../../components/useCurrent";
import { inZone, nowInSeconds, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { CALENDAR_EVALUATORS, getDisplayTimeRange } from "../../core/time/calendar";
import { useHistory } from "../../router";
import { parseQuery, type QueryValues, stringifyQuery } from "../../router/queryString";
import { selectSettings } from "../../state/settings/companySettings";

const RANGES = ["TODAY", "YESTERDAY", "LAST_7_DAYS"] as const;

/** The query with the range as of today. Lists and processes have different names for its two ends. */
const renew = (query: QueryValues, timezone: string | null): QueryValues | null => {
  const range = RANGES.find((name) => typeof query.dateRange === "string" && query.dateRange.endsWith(name));
  if (!range) return null;
  const { start, end } = getDisplayTimeRange(CALENDAR_EVALUATORS[range], timezone);
  return "startedAfterTimestamp" in query
    ? { ...query, startedAfterTimestamp: start, startedBeforeTimestamp: end }
    : { ...query, displayAfterTimestamp: start, displayBeforeTimestamp: end };
};

/** When "Today's history" is left open over night, it goes on to the new day. An open list stays open. */
export const useRangeOfToday = (): void => {
  const history = useHistory();
  const { timezone } = useSelector(selectSettings);
  const today = useCurrent(
    () => inZone(nowInSeconds(), timezone).format("YYYY-MM-DD"),
    ONE_MINUTE_IN_SECONDS * 1000,
  );
  const shown = useRef(today);
  useEffect(() => {
    if (shown.current === today) return;
    shown.current = today;
    const { pathname, search } = history.location;
    const query = renew(parseQuery(search), timezone);
    if (query) history.replace(`${pathname}?${stringifyQuery(query)}`);
  }, [history, timezone, today]);
};
