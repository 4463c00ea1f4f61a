/*
 * Builds the category sections that lead to running and to past processes. Each entry pairs a
 * title with a route: running ones filter by a workflow id in the query string, past ones name a
 * range of days.
 */
import { t } from "../../core/translator";
import { TIME_TEMP_INSTANCES } from "../../items/navigation/paths";
import { getProcessHistoryPath, type ProcessHistoryRange } from "../../items/navigation/processHistory";
import { LIST_CATEGORY } from "../../listEngine/constants";
import type { Category, CategorySection } from "../../lists/components/columns/Section";
import { stringifyQuery } from "../../router/queryString";

interface Workflow {
  readonly id: string;
  readonly name?: string | null;
  /** Number in progress, over all versions of the process. */
  readonly inProgressCount?: number | null;
  /** Shared by all versions of the process. */
  readonly parent?: { readonly id: string } | null;
}

/**
 * A count of 3 gives "Soup (3)"; 0, null and undefined give the bare label.
 */
const getLabelWithCount = (label: string, count: number | null | undefined): string =>
  count ? `${label} (${count})` : label;

/**
 * The title travels in the route without the count, which could change after the tap.
 */
const showing = (workflowId: string, title: string): string =>
  `${TIME_TEMP_INSTANCES}?${stringifyQuery({ title, workflowId })}`;

const getDefaultProcessTitle = (): string => t("All processes");

export const getAllProcessesRoute = (): string =>
  showing(LIST_CATEGORY.ALL_TIME_TEMP_LOGS, getDefaultProcessTitle());

/**
 * Counts of 2, null and 3 add up to 5.
 */
const getTotalInProgressCount = (workflows: readonly Workflow[]): number =>
  workflows.reduce((sum, { inProgressCount }) => sum + (inProgressCount ?? 0), 0);

/**
 * The key is the workflow's own id, but the route prefers the parent's, so that it covers all
 * versions, as the count does.
 */
export const getTimeTempLogCategories = (workflows: readonly Workflow[]): CategorySection => ({
  header: null,
  categories: [
    {
      key: LIST_CATEGORY.ALL_TIME_TEMP_LOGS,
      title: getLabelWithCount(getDefaultProcessTitle(), getTotalInProgressCount(workflows)),
      route: getAllProcessesRoute(),
    },
    ...workflows.map(({ id, name, inProgressCount, parent }) => ({
      key: id,
      title: getLabelWithCount(name ?? "", inProgressCount),
      route: showing(parent?.id ?? id, name ?? ""),
    })),
  ],
});

export const getHistoricalCategories = (timezone: string | null): CategorySection => {
  // The range also completes the name of the LIST_CATEGORY entry, so a new range needs a matching
  // entry there.
  const past = (range: ProcessHistoryRange, title: string): Category => ({
    key: LIST_CATEGORY[`TIME_TEMP_LOGS_${range}`],
    title,
    // A getter finds the days at the time of the tap: the column may have been open since yesterday.
    get route() {
      return getProcessHistoryPath(range, timezone);
    },
  });
  return {
    header: t("History"),
    categories: [
      past("TODAY", t("Today")),
      past("YESTERDAY", t("Yesterday")),
      past("LAST_7_DAYS", t("Last 7 days")),
    ],
  };
};
