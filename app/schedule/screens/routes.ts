/*
 * Builds the route table of the schedule from fixed lists, of which managers get two more. Full
 * screens come first, and the frame with its tabs comes last. Since the first match wins, the
 * order within and between the lists decides what a path shows. A path that matches no full screen
 * falls through to the frame, and there to the dashboard if no tab matches either.
 */
import { lazyScreen } from "../../router";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES as ROUTES } from "../paths";
import type { ScheduleRoute } from "../router";
import DashboardView from "./dashboard/DashboardView";
import { ScheduleMain } from "./frame/ScheduleMain";

// Each screen's code loads when the screen is opened. Only the first screen comes with the area, so that nobody waits
// twice.

const AvailabilityOverview = lazyScreen(() => import("./availability/OverviewView"));
/**
 * These components are created once, at module level. Made during a render, they would be new
 * component types each time, and React would unmount the screen and lose its state.
 */
const AvailabilityDetails = lazyScreen(() => import("./availability/DetailsView"));
const AvailabilityStartDate = lazyScreen(() => import("./availability/StartDateView"));
const AvailabilityTimes = lazyScreen(() => import("./availability/TimesView"));
const AvailabilityReview = lazyScreen(() => import("./availability/ReviewView"));
const ExceptionDetails = lazyScreen(() => import("./availability/ExceptionDetailsView"));
const ExceptionFrequency = lazyScreen(() => import("./availability/ExceptionFrequencyView"));
const ExceptionStartDate = lazyScreen(() => import("./availability/ExceptionStartDateView"));
const ExceptionTimes = lazyScreen(() => import("./availability/ExceptionTimesView"));
const ExceptionReview = lazyScreen(() => import("./availability/ExceptionReviewView"));
const ManageAvailability = lazyScreen(() => import("./availability/ManageAvailabilityContainer"));
const ManageAvailabilityException = lazyScreen(
  () => import("./availability/ManageAvailabilityExceptionView"),
);
const CalendarViewContainer = lazyScreen(() => import("./calendar/CalendarViewContainer"));
/**
 * One screen serves drops, trades and pickups. The `:requestType` in its path tells them apart.
 */
const RequestView = lazyScreen(() => import("./requests/RequestView"));
const TradeDetailsView = lazyScreen(() => import("./requests/TradeDetailsView"));
const ManagePickupView = lazyScreen(() => import("./requests/ManagePickupView"));
const ManageSwapView = lazyScreen(() => import("./requests/ManageSwapView"));
const ScheduleViewContainer = lazyScreen(() => import("./mySchedule/ScheduleViewContainer"));
const PickupsView = lazyScreen(() => import("./pickups/PickupsView"));
const RecentActivityView = lazyScreen(() => import("./recentActivity/RecentActivityView"));
const ScheduleShiftDetails = lazyScreen(() => import("./shift/ScheduleShiftDetails"));
/**
 * The `:id` in its path is used as the shift's `parentId` in the query, so links to this screen
 * have to carry that and not the shift's own `id`.
 */
const CalendarShiftDetails = lazyScreen(() => import("./shift/CalendarShiftDetails"));
/**
 * Stands behind two paths: the one in `SCREENS` for everybody, and the proxy one that only
 * managers get. `AvailabilityOverview` is shared in a similar way, between a tab and a proxy path.
 */
const TimeOffOverviewView = lazyScreen(() => import("./timeOff/TimeOffOverviewView"));
const TimeOffRequestView = lazyScreen(() => import("./timeOff/TimeOffRequestView"));
/**
 * Shown as a tab inside the frame, unlike the other screens for managers, which are matched before
 * the frame.
 */
const ManagerView = lazyScreen(() => import("./manage/ManagerView"));
const ManageTimeOffView = lazyScreen(() => import("./manage/ManageTimeOffView"));
const UpdateTypeView = lazyScreen(() => import("./availability/UpdateTypeView"));
/**
 * Its path has no `:id`, unlike those of the screens that decide on a single request.
 */
const RelatedTimeOffs = lazyScreen(() => import("./manage/RelatedTimeOffs"));

/**
 * Joins the two parts as they are and adds no slash. An empty `path` therefore gives exactly
 * `EXTERNAL_ROOT_PATH`, which the dashboard relies on.
 */
const to = (path: string, component: ScheduleRoute["component"]): ScheduleRoute => ({
  path: EXTERNAL_ROOT_PATH + path,
  component,
});

/**
 * Matched before the frame, whose path is the beginning of all of these. Placed after it, they
 * would be taken by the frame.
 */
const SCREENS: readonly ScheduleRoute[] = [
  to(ROUTES.SCHEDULE, ScheduleViewContainer),
  to(`${ROUTES.SCHEDULE_SHIFT_DETAILS}/:id`, ScheduleShiftDetails),
  to(`${ROUTES.DASHBOARD_SHIFT_DETAILS}/:id`, CalendarShiftDetails),
  to(ROUTES.PICKUPS, PickupsView),
  to(ROUTES.RECENT_ACTIVITY, RecentActivityView),
  to(`${ROUTES.REQUEST_SHIFT}/:requestType`, RequestView),
  to(`${ROUTES.TRADE_DETAILS}/:id`, TradeDetailsView),

  to(ROUTES.TIME_OFF_OVERVIEW, TimeOffOverviewView),
  to(ROUTES.TIME_OFF_REQUEST, TimeOffRequestView),

  to(`${ROUTES.AVAILABILITY_DETAILS}/:id`, AvailabilityDetails),
  to(ROUTES.AVAILABILITY_TYPE, UpdateTypeView),
  to(ROUTES.AVAILABILITY_START_DATE, AvailabilityStartDate),
  to(ROUTES.AVAILABILITY_TIMES, AvailabilityTimes),
  to(ROUTES.AVAILABILITY_REVIEW, AvailabilityReview),

  to(`${ROUTES.AVAILABILITY_EXCEPTION_DETAILS}/:id`, ExceptionDetails),
  to(ROUTES.AVAILABILITY_EXCEPTION_FREQUENCY, ExceptionFrequency),
  to(ROUTES.AVAILABILITY_EXCEPTION_START_DATE, ExceptionStartDate),
  to(ROUTES.AVAILABILITY_EXCEPTION_TIMES, ExceptionTimes),
  to(ROUTES.AVAILABILITY_EXCEPTION_REVIEW, ExceptionReview),
];

/** Only for managers, since they show what others have asked for, and why. */
const MANAGER_SCREENS: readonly ScheduleRoute[] = [
  to(`${ROUTES.MANAGE_AVAILABILITY}/:id`, ManageAvailability),
  to(`${ROUTES.MANAGE_AVAILABILITY_EXCEPTION}/:id`, ManageAvailabilityException),
  to(`${ROUTES.MANAGE_PICKUP}/:id`, ManagePickupView),
  to(`${ROUTES.MANAGE_SWAP}/:id`, ManageSwapView),
  to(`${ROUTES.MANAGE_TIMEOFF}/:id`, ManageTimeOffView),
  to(ROUTES.MANAGE_RELATED_TIMEOFFS, RelatedTimeOffs),
  to(ROUTES.TIME_OFF_PROXY_OVERVIEW, TimeOffOverviewView),
  to(ROUTES.AVAILABILITY_PROXY_OVERVIEW, AvailabilityOverview),
];

/**
 * Kept apart from `TABS` so that it can go in front of them. Behind the dashboard's catch-all path
 * it would not be reached. For people who are not managers this path is missing, so it ends at the
 * dashboard.
 */
const MANAGER_TABS: readonly ScheduleRoute[] = [to(ROUTES.MANAGE, ManagerView)];

/**
 * The dashboard has to stay last, because its path is the beginning of the others. New tabs belong
 * above it.
 */
const TABS: readonly ScheduleRoute[] = [
  to(ROUTES.CALENDAR, CalendarViewContainer),
  to(ROUTES.AVAILABILITY_OVERVIEW, AvailabilityOverview),
  // Shown for unknown paths, and for those that this person may not open.
  to("", DashboardView),
];

/** The screens of the schedule, with or without those for managers. The first one that matches a path is shown. */
export const getScheduleRoutes = (isManager: boolean): readonly ScheduleRoute[] => [
  ...SCREENS,
  ...(isManager ? MANAGER_SCREENS : []),
  {
    path: EXTERNAL_ROOT_PATH,
    component: ScheduleMain,
    routes: isManager ? [...MANAGER_TABS, ...TABS] : TABS,
    isFrame: true,
  },
];
