/** The first two are the server's. */
export const REPORT_TYPES = {
  COMPLETION: "COMPLETION",
  LIST_COMPLETION: "LIST_COMPLETION",
  POINTS_REPORT: "POINTS_REPORT",
  SANITIZATION: "SANITIZATION",
} as const;

/** What the lists of a report are named by: their time, or their titles. */
export const GROUP_BY_TYPE = { LIST: "LIST", DAY: "DAY" } as const;
