import { nowInSeconds } from "../../core/time";
import { type DateRange, getLastDaysRange } from "../../core/time/dateRanges";
import { parseQuery, type QueryValue } from "../../router/queryString";

export interface HistoryFilters {
  readonly groupBy: "DAY" | "LIST";
  readonly dateRange: DateRange;
  readonly status: "BOTH" | "COMPLETE" | "INCOMPLETE";
  /** Whether the range is about display times or deadlines. */
  readonly display: "DISPLAY" | "DEADLINE";
  /** Ids, or "ALL" alone. */
  readonly listTemplates: readonly string[];
  readonly personIds: readonly string[];
  readonly graphViewOpen: boolean;
}

/** Stands in place of the ids of all templates. */
export const ALL = "ALL";

/** The range is a getter, so that it moves on with the days while the application runs for weeks. */
export const DEFAULT_HISTORY_FILTERS: HistoryFilters = {
  groupBy: "DAY",
  get dateRange() {
    return getLastDaysRange(7);
  },
  status: "BOTH",
  display: "DISPLAY",
  listTemplates: [ALL],
  personIds: [],
  graphViewOpen: false,
};

/** Past lists of today or yesterday have the name of their range in the same parameter. */
export const isRange = (value: QueryValue | undefined): value is DateRange =>
  Array.isArray(value) && value.length === 2 && value.every((bound) => typeof bound === "number");

/** The filters in a path's parameters, with defaults for missing and empty ones. Other parameters are dropped. */
export function getHistoryFilters(params: Readonly<Record<string, QueryValue | undefined>>): HistoryFilters {
  const given = { ...params, dateRange: isRange(params.dateRange) ? params.dateRange : undefined };
  const filters = Object.entries(DEFAULT_HISTORY_FILTERS).map(([key, value]) => [
    key,
    given[key as keyof typeof given] || value,
  ]);
  return Object.fromEntries(filters) as HistoryFilters;
}

export const extractFiltersFromRoute = (search: string): HistoryFilters =>
  getHistoryFilters(parseQuery(search));

interface HistoryProps extends Pick<HistoryFilters, "status" | "display"> {
  readonly timestampAfter: number;
  readonly timestampBefore: number;
  readonly selectedListTemplateId?: string | null;
  readonly listTemplates?: readonly string[] | null;
  readonly personalAuthToken?: string | null;
  readonly personId?: string | null;
  readonly personIds?: readonly string[] | null;
}

/** The filter for the history's query. A range of display times ends now at the latest. */
export function mapPropsToFilter(props: HistoryProps) {
  const { selectedListTemplateId, listTemplates, personIds, timestampAfter, timestampBefore } = props;
  const chosen = listTemplates && listTemplates[0] !== ALL ? listTemplates : null;
  return {
    completionStatus: props.status,
    isSublist: false,
    listTemplateIds: selectedListTemplateId ? [selectedListTemplateId] : chosen,
    ...(!props.personalAuthToken && { personId: props.personId }),
    ...(props.display === "DEADLINE"
      ? { deadlineAfterTimestamp: timestampAfter, deadlineBeforeTimestamp: timestampBefore }
      : {
          displayAfterTimestamp: timestampAfter,
          displayBeforeTimestamp: Math.min(timestampBefore, nowInSeconds()),
        }),
    ...(personIds?.length && { assignedPersonIds: personIds }),
    ...(!props.personId && { isShareAll: true }),
  };
}
