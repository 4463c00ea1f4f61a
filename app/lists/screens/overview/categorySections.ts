/*
 * Describes the sections of the category column as data: a heading and categories, each with a
 * key, a title and the route it opens. Most routes lead to LIST_INSTANCES with the filter in the
 * query string, which showing() builds. The sections are made by functions, so titles are
 * translated at each call.
 */
import { CALENDAR_EVALUATORS, getDisplayTimeRange } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { LIST_INSTANCES, LIST_REVIEW_BY_GROUP } from "../../../items/navigation/paths";
import { LIST_CATEGORY, MODES } from "../../../listEngine/constants";
import { type QueryValues, stringifyQuery } from "../../../router/queryString";
import type { Category, CategorySection } from "../../components/columns/Section";

const showing = (query: QueryValues): string => `${LIST_INSTANCES}?${stringifyQuery(query)}`;

export const getDefaultCategories = (): CategorySection => ({
  header: null,
  categories: [
    { key: LIST_CATEGORY.ALL, title: t("All lists"), route: showing({ mode: MODES.ALL }) },
    { key: LIST_CATEGORY.MINE, title: t("My lists"), route: showing({ mode: MODES.MINE }) },
    { key: LIST_CATEGORY.MANAGE, title: t("Manage lists"), route: showing({ mode: MODES.MANAGE }) },
  ],
});

interface Folder {
  readonly id: string;
  readonly name?: string | null;
}

/**
 * A folder without a name gets an empty title but can still be opened by its id. Without folders,
 * the heading remains with no categories below it.
 */
export const getCustomCategories = (folders: readonly Folder[]): CategorySection => ({
  header: t("Categories"),
  categories: folders.map(({ id, name }) => ({
    key: id,
    title: name ?? "",
    route: showing({ listFolderId: id, mode: MODES.ALL, title: name }),
  })),
});

export const getHistoricalCategories = (timezone: string | null): CategorySection => {
  // The key serves twice: it picks the evaluator that gives the time range, and it goes into the
  // route as dateRange. "YESTERDAY", for instance, yields the start and end of yesterday in the
  // given timezone. Copying such a category with a spread would read the getter and freeze its
  // range; spreading the whole section, as the column does, leaves it intact.
  const past = (key: keyof typeof CALENDAR_EVALUATORS, title: string): Category => ({
    key,
    title,
    // Computed when it is tapped: the column may have been open since yesterday.
    get route() {
      const { start, end } = getDisplayTimeRange(CALENDAR_EVALUATORS[key], timezone);
      return showing({
        completionStatus: "BOTH",
        dateRange: key,
        displayAfterTimestamp: start,
        displayBeforeTimestamp: end,
        mode: MODES.ALL,
        showSweptItems: true,
      });
    },
  });
  // The custom entry has a plain route, since it leads to the review by day and carries no time
  // range.
  return {
    header: t("History"),
    categories: [
      past("TODAY", t("Today")),
      past("YESTERDAY", t("Yesterday")),
      past("LAST_7_DAYS", t("Last 7 days")),
      { key: MODES.REVIEW, title: t("Custom"), route: LIST_REVIEW_BY_GROUP.DAY },
    ],
  };
};
