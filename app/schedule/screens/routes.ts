import { lazyScreen } from "../../router";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES as ROUTES } from "../paths";
import type { ScheduleRoute } from "../router";
import { ScheduleMain } from "./frame/ScheduleMain";
import { NotAvailableYet } from "./NotAvailableYet";

// Each screen has its own code, which comes when it is opened.

const DashboardView = lazyScreen(() => import("./dashboard/DashboardView"));
const RelatedTimeOffs = lazyScreen(() => import("./manage/RelatedTimeOffs"));

const to = (path: string, component: ScheduleRoute["component"]): ScheduleRoute => ({
  path: EXTERNAL_ROOT_PATH + path,
  component,
});

const SCREENS: readonly ScheduleRoute[] = [
  to(ROUTES.SCHEDULE, NotAvailableYet),
  to(`${ROUTES.SCHEDULE_SHIFT_DETAILS}/:id`, NotAvailableYet),
  to(`${ROUTES.DASHBOARD_SHIFT_DETAILS}/:id`, NotAvailableYet),
  to(ROUTES.PICKUPS, NotAvailableYet),
  to(ROUTES.RECENT_ACTIVITY, NotAvailableYet),
  to(`${ROUTES.REQUEST_SHIFT}/:requestType`, NotAvailableYet),
  to(`${ROUTES.TRADE_DETAILS}/:id`, NotAvailableYet),

  to(ROUTES.TIME_OFF_OVERVIEW, NotAvailableYet),
  to(ROUTES.TIME_OFF_REQUEST, NotAvailableYet),

  to(`${ROUTES.AVAILABILITY_DETAILS}/:id`, NotAvailableYet),
  to(ROUTES.AVAILABILITY_TYPE, NotAvailableYet),
  to(ROUTES.AVAILABILITY_START_DATE, NotAvailableYet),
  to(ROUTES.AVAILABILITY_TIMES, NotAvailableYet),
  to(ROUTES.AVAILABILITY_REVIEW, NotAvailableYet),

  to(`${ROUTES.AVAILABILITY_EXCEPTION_DETAILS}/:id`, NotAvailableYet),
  to(ROUTES.AVAILABILITY_EXCEPTION_FREQUENCY, NotAvailableYet),
  to(ROUTES.AVAILABILITY_EXCEPTION_START_DATE, NotAvailableYet),
  to(ROUTES.AVAILABILITY_EXCEPTION_TIMES, NotAvailableYet),
  to(ROUTES.AVAILABILITY_EXCEPTION_REVIEW, NotAvailableYet),
];

/** They show what others have asked for, and why. */
const MANAGER_SCREENS: readonly ScheduleRoute[] = [
  to(`${ROUTES.MANAGE_AVAILABILITY}/:id`, NotAvailableYet),
  to(`${ROUTES.MANAGE_AVAILABILITY_EXCEPTION}/:id`, NotAvailableYet),
  to(`${ROUTES.MANAGE_PICKUP}/:id`, NotAvailableYet),
  to(`${ROUTES.MANAGE_SWAP}/:id`, NotAvailableYet),
  to(`${ROUTES.MANAGE_TIMEOFF}/:id`, NotAvailableYet),
  to(ROUTES.MANAGE_RELATED_TIMEOFFS, RelatedTimeOffs),
  to(ROUTES.TIME_OFF_PROXY_OVERVIEW, NotAvailableYet),
  to(ROUTES.AVAILABILITY_PROXY_OVERVIEW, NotAvailableYet),
];

const MANAGER_TABS: readonly ScheduleRoute[] = [to(ROUTES.MANAGE, NotAvailableYet)];

const TABS: readonly ScheduleRoute[] = [
  to(ROUTES.CALENDAR, NotAvailableYet),
  to(ROUTES.AVAILABILITY_OVERVIEW, NotAvailableYet),
  // Whatever leads nowhere, or nowhere for this person, opens it.
  to("", DashboardView),
];

/** The screens of the schedule, for somebody who manages it or not. The first that matches a path is shown. */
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
