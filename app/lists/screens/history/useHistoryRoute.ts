import { useMemo } from "react";
import { useSelector } from "react-redux";
import { inZone } from "../../../core/time";
import { type DateRange, getDateRangeText } from "../../../core/time/dateRanges";
import {
  extractFiltersFromRoute,
  type HistoryFilters,
  isRange,
  mapPropsToFilter,
} from "../../../items/navigation/historyFilters";
import { LIST_HISTORY } from "../../../items/navigation/paths";
import { type History, useLocation } from "../../../router";
import { parseQuery, type QueryValues, stringifyQuery } from "../../../router/queryString";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { selectSettings } from "../../../state/settings/companySettings";

/** What the route says about the history: its filters, and what is chosen in one of its columns. */
interface HistoryRoute extends HistoryFilters {
  /** The day that was chosen among the days. */
  readonly selectedDateRange: DateRange | null;
  readonly selectedListTemplateId: string | null;
}

const readHistoryRoute = (search: string): HistoryRoute => {
  const { selectedDateRange, selectedListTemplateId } = parseQuery(search);
  return {
    ...extractFiltersFromRoute(search),
    selectedDateRange: isRange(selectedDateRange) ? selectedDateRange : null,
    selectedListTemplateId: selectedListTemplateId ? String(selectedListTemplateId) : null,
  };
};

/** A chosen day counts in place of the whole range while the history is grouped by day. */
const getChosenDay = ({ groupBy, selectedDateRange }: HistoryRoute): DateRange | null =>
  groupBy === "DAY" ? selectedDateRange : null;

/** The range is one of the device's days, a chosen day is the location's. */
const getWindowText = (route: HistoryRoute, timezone: string | null): string => {
  const day = getChosenDay(route);
  return day
    ? getDateRangeText(inZone(day[0], timezone), inZone(day[1], timezone))
    : getDateRangeText(...route.dateRange);
};

/** Opens the lists of one group, which leaves another group that was chosen before. */
export const openGroup = (
  history: History,
  chosen: { readonly selectedDateRange: DateRange } | { readonly selectedListTemplateId: string },
): void => {
  const query: QueryValues = { ...extractFiltersFromRoute(history.location.search), ...chosen };
  history.push(`${LIST_HISTORY}?${stringifyQuery(query)}`);
};

/** The route, and the filter that its queries send. The end of a window is "now" at most, as of when it was opened. */
export const useHistoryRoute = () => {
  const { search } = useLocation();
  const personId = useSelector(selectAuthedPersonId);
  const { timezone } = useSelector(selectSettings);
  const queried = useMemo(() => {
    const route = readHistoryRoute(search);
    const getFilter = ([timestampAfter, timestampBefore]: DateRange, selectedListTemplateId: string | null) =>
      mapPropsToFilter({ ...route, selectedListTemplateId, personId, timestampAfter, timestampBefore });
    return {
      route,
      isSignedIn: personId !== undefined,
      /** Of the lists that the route has chosen. */
      filter: getFilter(getChosenDay(route) ?? route.dateRange, route.selectedListTemplateId),
      /** Of the groups to choose from. */
      groupsFilter: { ...getFilter(route.dateRange, null), groupByTimestamp: route.display },
    };
  }, [search, personId]);
  return { ...queried, timezone, windowText: getWindowText(queried.route, timezone) };
};
