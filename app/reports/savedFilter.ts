/*
 * Reads the named values of a saved report and turns them into what the pages need: a filter for
 * the server, a sort order, the kind of lists to count and a text for the dates. The readers share
 * one lookup that gives an empty list for missing settings, so an incomplete report leads to
 * defaults. Named date ranges are evaluated at each call, whereas a stored range keeps its fixed
 * seconds.
 */
import { fromSeconds } from "../core/time";
import {
  CALENDAR_EVALUATORS,
  CALENDAR_OPTION_DATE_RANGE,
  CALENDAR_OPTIONS,
  getDisplayTimeRange,
} from "../core/time/calendar";
import { t } from "../core/translator";
import { enums } from "../graphql/types/enums";

/** Settings of a saved report. Some values are JSON. */
export type FilterFields =
  | readonly {
      readonly name?: string | null;
      readonly values?: readonly string[] | null;
    }[]
  | null
  | undefined;

export const STATS_TYPES = { OPEN: "OPEN", CLOSED: "CLOSED" } as const;
export type StatsType = keyof typeof STATS_TYPES;

type OrderBy = keyof typeof enums.ReportOrderByEnum;
interface SortOrder {
  readonly orderBy: OrderBy;
  readonly orderDirection: string;
}

const DEFAULT_SORT_ORDER: SortOrder = { orderBy: "completePercent", orderDirection: "DESC" };

/**
 * The first field with the name wins. Null fields, an absent name and null values all end as an
 * empty list, so callers can map or take the first value without checks.
 */
const valuesOf = (fields: FilterFields, name: string): readonly string[] =>
  fields?.find((field) => field.name === name)?.values ?? [];

/**
 * Each value has to be a JSON object, of which only the id is kept: {"id":"here"} gives "here". A
 * parse error goes on to the caller.
 */
const idsOf = (fields: FilterFields, name: string): readonly string[] =>
  valuesOf(fields, name).map((value) => (JSON.parse(value) as { readonly id: string }).id);

export const getLocationIds = (fields: FilterFields): readonly string[] => idsOf(fields, "locationIds");

/** Finished lists, unless the report is about lists in progress. */
export const getStatsType = (fields: FilterFields): StatsType =>
  valuesOf(fields, "statsType")[0] === STATS_TYPES.OPEN ? STATS_TYPES.OPEN : STATS_TYPES.CLOSED;

export const getSortOrder = (fields: FilterFields): SortOrder => {
  const [saved] = valuesOf(fields, "sortOrder");
  const order = saved ? (JSON.parse(saved) as SortOrder) : DEFAULT_SORT_ORDER;
  // An unknown column discards the whole saved order, direction included: "colour" with ASC
  // becomes completePercent with DESC. Object.hasOwn also keeps out inherited names such as
  // "toString".
  return Object.hasOwn(enums.ReportOrderByEnum, order.orderBy) ? order : DEFAULT_SORT_ORDER;
};

type CalendarOption = keyof typeof CALENDAR_EVALUATORS;
/**
 * The free date range is ruled out by name, because its ends are read from dateFilterRange and not
 * worked out by an evaluator.
 */
const isNamedRange = (option: string | undefined): option is CalendarOption =>
  option !== undefined && option !== CALENDAR_OPTION_DATE_RANGE && Object.hasOwn(CALENDAR_EVALUATORS, option);

/** The company's settings for its days and weeks. */
export type CalendarSettings =
  | { readonly timezone?: string | null; readonly weekStartsOn?: number | null }
  | null
  | undefined;

interface TimeWindow {
  readonly displayAfterTimestamp?: number;
  readonly displayBeforeTimestamp?: number;
}

const getTimeWindow = (fields: FilterFields, settings: CalendarSettings): TimeWindow => {
  const [option] = valuesOf(fields, "dateFilterOption");
  // Without an option there is no limit in time, even if a range is stored.
  if (!option) return {};
  if (isNamedRange(option)) {
    const { timezone, weekStartsOn } = settings ?? {};
    const { start, end } = getDisplayTimeRange(CALENDAR_EVALUATORS[option], timezone, weekStartsOn);
    return { displayAfterTimestamp: start, displayBeforeTimestamp: end };
  }
  // Reached for the free range and for option names without an evaluator. A range without a start
  // is dropped whole.
  const [start, end] = valuesOf(fields, "dateFilterRange");
  if (!start) return {};
  // A missing end adds no key, which leaves the window open on that side.
  return {
    displayAfterTimestamp: Number(start),
    ...(end && { displayBeforeTimestamp: Number(end) }),
  };
};

interface ReportedLists extends TimeWindow {
  readonly listTemplateIds?: readonly string[];
  readonly locationIds: readonly string[];
  readonly sortOrder: SortOrder;
}

/** Turns the saved settings into a filter for the server. */
export const getFilterByFields = (fields: FilterFields, settings: CalendarSettings): ReportedLists => {
  // With no templates chosen the key is left out, and getIsSublistFilter turns that absence into
  // false.
  const listTemplateIds = idsOf(fields, "listTemplateIds");
  return {
    ...(listTemplateIds.length > 0 && { listTemplateIds }),
    locationIds: getLocationIds(fields),
    sortOrder: getSortOrder(fields),
    ...getTimeWindow(fields, settings),
  };
};

/** Sublists are only counted in reports on chosen templates. */
export const getIsSublistFilter = (listTemplateIds?: readonly string[]): false | undefined =>
  listTemplateIds?.length ? undefined : false;

/** Empty if the report has no valid dates. */
export const getFilterDateText = ({ fields }: { readonly fields?: FilterFields }): string => {
  const [option] = valuesOf(fields, "dateFilterOption");
  if (option !== CALENDAR_OPTION_DATE_RANGE) return isNamedRange(option) ? CALENDAR_OPTIONS[option]() : "";
  const [start, end] = valuesOf(fields, "dateFilterRange");
  if (!start) return "";
  // The stored seconds are strings. A missing end falls back to the start, which gives the text of
  // a single day.
  const [from, to] = [fromSeconds(Number(start)), fromSeconds(Number(end || start))];
  const format = t("MMMM D");
  // Compared by day, not by second, so a range from morning to evening of March 5 reads "March 5"
  // and not "March 5 - March 5".
  return from.isSame(to, "day") ? from.format(format) : `${from.format(format)} - ${to.format(format)}`;
};

interface CompletionFilterProps {
  readonly fields: FilterFields;
  readonly settings: CalendarSettings;
  readonly locationId: string;
  /**
   * When false, the saved locations are ignored and locationId is the only one asked for.
   */
  readonly allLocationsEnabled: boolean;
}

export const getCompletionFilter = ({
  fields,
  settings,
  locationId,
  allLocationsEnabled,
}: CompletionFilterProps) => {
  // The sort order is taken out because it is no part of the filter: the query that supports it
  // has a separate variable for it.
  const { sortOrder: _, listTemplateIds, locationIds, ...window } = getFilterByFields(fields, settings);
  return {
    ...window,
    listTemplateIds,
    locationIds: allLocationsEnabled ? locationIds : [locationId],
    isActive: true,
    isSublist: getIsSublistFilter(listTemplateIds),
  };
};
