import { t } from "../../core/translator";
import { getListModeFromPath } from "../../items/navigation/paths";
import { LIST_CATEGORY, type ModeKey } from "../../listEngine/constants";
import { parseQuery, type QueryValue } from "../../router/queryString";

type ListCategory = keyof typeof LIST_CATEGORY;

const checkIsCategory = (value: unknown): value is ListCategory =>
  typeof value === "string" && Object.hasOwn(LIST_CATEGORY, value);

const getTitles = (): Readonly<Record<ListCategory, string>> => ({
  ALL: t("All lists"),
  MINE: t("My lists"),
  MANAGE: t("Manage lists"),
  TODAY: t("Today's history"),
  YESTERDAY: t("Yesterday's history"),
  LAST_7_DAYS: t("Last 7 days' history"),
  REVIEW: t("History"),
  ALL_TIME_TEMP_LOGS: t("Lists"),
  TIME_TEMP_LOGS_TODAY: t("Today's process history"),
  TIME_TEMP_LOGS_YESTERDAY: t("Yesterday's process history"),
  TIME_TEMP_LOGS_LAST_7_DAYS: t("Last 7 days' process history"),
});

export const getListHeaderTitle = (category: unknown): string =>
  checkIsCategory(category) ? getTitles()[category] : t("Lists");

const LOCKED: readonly string[] = ["MINE", "MANAGE", "REVIEW", "TODAY", "YESTERDAY", "LAST_7_DAYS"];

/** Lists of one person, and those of past days, are shown only to somebody who is signed in. */
export const isListDisplayLocked = (isSignedIn: boolean, category: string): boolean =>
  !isSignedIn && LOCKED.includes(category);

type Query = Readonly<Record<string, QueryValue | undefined>>;

/** One of the three fixed ranges, such as today. In the history the range is two numbers instead. */
export const isViewingPredefinedListsHistory = ({ dateRange }: Query): boolean =>
  typeof dateRange === "string" && dateRange !== "";

interface RouteLocation {
  readonly pathname: string;
  readonly search: string;
}

/** Which lists the column of a route shows. Folders and processes count as all lists. */
export const getListCategory = ({ pathname, search }: RouteLocation): ListCategory | ModeKey => {
  const { dateRange } = parseQuery(search);
  return checkIsCategory(dateRange) ? dateRange : getListModeFromPath(pathname, search);
};
