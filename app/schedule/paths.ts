import { SCHEDULE_ROOT } from "../router/paths";
import { type QueryValues, stringifyQuery } from "../router/queryString";

/** Where the application mounts the schedule. Inside it, all paths come from `SCHEDULING_ROUTES`. */
export const EXTERNAL_ROOT_PATH = SCHEDULE_ROOT;

/** Each path begins with a segment of its own, since a route also matches longer paths that begin with it. */
export const SCHEDULING_ROUTES = {
  DASHBOARD: "/dashboard",
  CALENDAR: "/calendar",
  AVAILABILITY_OVERVIEW: "/availability",
  MANAGE: "/manage",

  SCHEDULE: "/mySchedule",
  SCHEDULE_SHIFT_DETAILS: "/myShift",
  DASHBOARD_SHIFT_DETAILS: "/shift",
  PICKUPS: "/pickups",
  RECENT_ACTIVITY: "/recentActivity",
  REQUEST_SHIFT: "/requestShift",
  TRADE_DETAILS: "/trade",

  TIME_OFF_OVERVIEW: "/timeOff",
  TIME_OFF_PROXY_OVERVIEW: "/timeOffOf",
  TIME_OFF_REQUEST: "/timeOffRequest",

  MANAGE_AVAILABILITY: "/manageAvailability",
  MANAGE_AVAILABILITY_EXCEPTION: "/manageAvailabilityException",
  MANAGE_PICKUP: "/managePickup",
  MANAGE_SWAP: "/manageTrade",
  MANAGE_TIMEOFF: "/manageTimeOff",
  MANAGE_RELATED_TIMEOFFS: "/manageRelatedTimeOff",

  AVAILABILITY_PROXY_OVERVIEW: "/availabilityOf",
  AVAILABILITY_DETAILS: "/availabilityDetails",
  AVAILABILITY_TYPE: "/availabilityType",
  AVAILABILITY_START_DATE: "/availabilityStart",
  AVAILABILITY_TIMES: "/availabilityTimes",
  AVAILABILITY_REVIEW: "/availabilityReview",

  AVAILABILITY_EXCEPTION_DETAILS: "/exceptionDetails",
  AVAILABILITY_EXCEPTION_FREQUENCY: "/exceptionFrequency",
  AVAILABILITY_EXCEPTION_START_DATE: "/exceptionStart",
  AVAILABILITY_EXCEPTION_TIMES: "/exceptionTimes",
  AVAILABILITY_EXCEPTION_REVIEW: "/exceptionReview",
} as const;

/** The path of one record's screen. */
export const getRecordPath = (route: string, id: string): string => `${route}/${encodeURIComponent(id)}`;

interface ShiftLink {
  /** One of `SCHEDULING_ROUTES`. */
  readonly routePath: string;
  /** The shift's `parentId`. */
  readonly shiftId: string;
  /** `dayTimestamp` and `groupBy` lead back to the same view of the calendar. */
  readonly params: QueryValues;
}

export const buildSchedulingUrl = ({ routePath, shiftId, params }: ShiftLink): string =>
  `${getRecordPath(routePath, shiftId)}?${stringifyQuery(params)}`;
