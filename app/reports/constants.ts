/** Reports of the first two types are saved at the server; the app itself offers the others. */
export const REPORT_TYPES = {
  COMPLETION: "COMPLETION",
  LIST_COMPLETION: "LIST_COMPLETION",
  POINTS_REPORT: "POINTS_REPORT",
  SANITIZATION: "SANITIZATION",
} as const;

/**
 * What the lists behind a line share: the template, so that each is named by its time, or the day, so that each is
 * named by its title.
 */
export const GROUP_BY_TYPE = { LIST: "LIST", DAY: "DAY" } as const;
