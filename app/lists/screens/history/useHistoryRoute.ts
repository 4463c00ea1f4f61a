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

/** What the route says: the filters, and the group that is open. */
interface HistoryRoute extends HistoryFilters {
  /** The open day, when the history is grouped by days. */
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

/** While the history is grouped by days, the open day counts in place of the whole range. */
const getChosenDay = ({ groupBy, selectedDateRange }: HistoryRoute): DateRange | null =>
  groupBy === "DAY" ? selectedDateRange : null;

/** Names the range in the device's days, and an open day in the location's, as the server counts it. */
const getWindowText = (route: HistoryRoute, timezone: string | null): string => {
  const day = getChosenDay(route);
  return day
    ? getDateRangeText(inZone(day[0], timezone), inZone(day[1], timezone))
    : getDateRangeText(...route.dateRange);
};

/** Opens the lists of one group, in place of those of another. */
export const openGroup = (
  history: History,
  chosen: { readonly selectedDateRange: DateRange } | { readonly selectedListTemplateId: string },
): void => {
  const query: QueryValues = { ...extractFiltersFromRoute(history.location.search), ...chosen };
  history.push(`${LIST_HISTORY}?${stringifyQuery(query)}`);
};

/** The route, and the filters that its queries send. A range that lasts until now ends when the route was opened. */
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
      /** Filter for the lists of the open group. */
      filter: getFilter(getChosenDay(route) ?? route.dateRange, route.selectedListTemplateId),
      /** Filter for the groups to choose from. */
      groupsFilter: { ...getFilter(route.dateRange, null), groupByTimestamp: route.display },
    };
  }, [search, personId]);
  return { ...queried, timezone, windowText: getWindowText(queried.route, timezone) };
};
