import type { History } from "../../router";
import { REPORTS_ROOT } from "../../router/paths";

/** Paths that end with a slash are followed by an id. */
export const REPORTS_PATH = {
  INDEX: REPORTS_ROOT,
  FILTER: "/reports/filter/",
  MAIN_LIST_INSTANCE: "/reports/listInstance/",
  SUB_LIST_INSTANCE: "/reports/subListInstance/",
  ITEM_AUDITS: "/reports/itemAudits/",
  ITEM_RESULTS: "/reports/itemResults/",
  POINTS_REPORT: "/reports/points",
} as const;

/** Reports show lists too, and have paths of their own for what opens from them. */
export const inReportsPage = (url: string): boolean =>
  url === REPORTS_PATH.INDEX || url.startsWith(`${REPORTS_PATH.INDEX}/`);

/** Goes back to what was open below, or to the index of the reports. */
export const closeReport = (history: History): void => {
  const before = history.location.key;
  history.goBack();
  // There was nothing to go back to, since the application was started on this page.
  if (history.location.key === before) history.replace(REPORTS_PATH.INDEX);
};
