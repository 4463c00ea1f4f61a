import type { History } from "../../router";
import { REPORTS_ROOT } from "../../router/paths";

/** Ids follow those that end with a slash. */
export const REPORTS_PATH = {
  INDEX: REPORTS_ROOT,
  FILTER: "/reports/filter/",
  MAIN_LIST_INSTANCE: "/reports/listInstance/",
  SUB_LIST_INSTANCE: "/reports/subListInstance/",
  ITEM_AUDITS: "/reports/itemAudits/",
  ITEM_RESULTS: "/reports/itemResults/",
  POINTS_REPORT: "/reports/points",
} as const;

/** Lists are also shown among the reports, where what they lead to has paths of its own. */
export const inReportsPage = (url: string): boolean =>
  url === REPORTS_PATH.INDEX || url.startsWith(`${REPORTS_PATH.INDEX}/`);

/** A report opens above the index, its lists above the report. */
export const closeReport = (history: History): void => {
  const before = history.location.key;
  history.goBack();
  // The application has started here.
  if (history.location.key === before) history.replace(REPORTS_PATH.INDEX);
};
