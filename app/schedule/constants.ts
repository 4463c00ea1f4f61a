export const NUM_DAYS_IN_WEEK = 7;
export const NUM_HOURS_IN_DAY = 24;

/** An end at this minute and second means the full hour after it. */
export const LAST_MINUTE = 59;
export const LAST_SECOND = 59;

/** The first of January 2020. Availability that began earlier doesn't count. */
export const SCHEDULING_RELEASE_DATE = 1_577_836_800;

/** The setting of a company that asks for no days of notice. */
export const NO_TIME_OFF_NOTICE_REQUIRED = -1;

/** How often the dashboard, and any other screen of the schedule, asks the server while it is open. */
export const DASHBOARD_POLLING_INTERVAL_SECONDS = 120;

/** The offsets of a scrolled screen between which its title fades into the bar. */
export const TITLE_POPIN_START = 24;
export const TITLE_POPIN_END = 64;

/** Names in the log for how long parts of the schedule take to load. */
export const LOG_INDICES = {
  CALENDAR_VIEW_MODE_LOADING: "CALENDAR_VIEW_MODE_LOADING",
  DASHBOARD_VIEW_SCHEDULE_LOADING: "DASHBOARD_VIEW_SCHEDULE_LOADING",
  DASHBOARD_VIEW_PICKUPS_LOADING: "DASHBOARD_VIEW_PICKUPS_LOADING",
  DASHBOARD_VIEW_RECENT_ACTIVITY_LOADING: "DASHBOARD_VIEW_RECENT_ACTIVITY_LOADING",
  DASHBOARD_VIEW_TIMEOFF_LOADING: "DASHBOARD_VIEW_TIMEOFF_LOADING",
} as const;
