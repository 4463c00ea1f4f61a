/*
 * Draws the bar of tabs and works out which tab is lit, which tabs are offered and whether the
 * manager's tab carries a dot. The path in the router decides the lit tab, so the bar keeps no
 * selection of its own. For managers a query fetches the requests that still wait, and
 * `hasPendingRequests` reduces the answer to yes or no. A press goes through `open`, which either
 * pushes another tab's path or replaces the present one and asks the server again.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useToday } from "../../../components/useToday";
import { t } from "../../../core/translator";
import { getConnectionNodes, SyncSubscriptionRegistry, useQuery } from "../../../graphql/client";
import { selectAuthedPersonId, selectIsSchedulingAdminAndUp } from "../../../state/auth/personAuth";
import { ScheduleEventDataType, ScheduleEventRequestStatusType } from "../../enums";
import { getStartOfDayTimestamp } from "../../model/dates";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type {
  ScheduleNavBar_online_Query,
  ScheduleNavBar_online_Query$data,
} from "./__generated__/ScheduleNavBar_online_Query.graphql";
import { BottomNavBar, doesBasePathMatch, type NavButton } from "./BottomNavBar";

/**
 * `hasPendingRequests` takes `scheduleShift` apart by name and treats each other field of the node
 * as a request with a `status`. A further field selected here therefore takes part in the dot
 * without a change there.
 */
const query = graphql`
  query ScheduleNavBar_online_Query($mode: ModeInput!, $filter: ScheduleEventsFilter) {
    allScheduleEvents(mode: $mode, filter: $filter) {
      edges {
        node {
          scheduleShift {
            id
            pickUpRequests {
              id
              status
            }
            swapRequest {
              id
              status
            }
          }
          scheduleAvailability {
            id
            status
          }
          scheduleAvailabilityGroup {
            id
            status
          }
          scheduleAvailabilityException {
            id
            status
          }
        }
      }
    }
  }
`;

const { SHIFT, AVAILABILITY, AVAILABILITY_EXCEPTION, AVAILABILITY_GROUP } = ScheduleEventDataType;
const { PENDING_APPROVAL } = ScheduleEventRequestStatusType;

/** Whether any request waits for a manager's decision. */
const hasPendingRequests = (
  events: ScheduleNavBar_online_Query$data["allScheduleEvents"] | undefined,
): boolean =>
  getConnectionNodes(events).some(({ scheduleShift, ...planned }) =>
    [scheduleShift?.swapRequest, ...(scheduleShift?.pickUpRequests ?? []), ...Object.values(planned)].some(
      (request) => request?.status === PENDING_APPROVAL,
    ),
  );

/** The bar that leads from one tab of the schedule to another. */
export const ScheduleNavBar = () => {
  const ownPersonId = useSelector(selectAuthedPersonId);
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const { location, push, replace } = useAnimatedRouter();
  // Asks for the new day at midnight.
  useToday();
  // Managers' own requests are left out, so the dot speaks only of other people's. Without a known
  // person id the list is empty and nobody is excluded.
  const { data } = useQuery<ScheduleNavBar_online_Query>(
    query,
    {
      filter: {
        dataType: [SHIFT, AVAILABILITY, AVAILABILITY_EXCEPTION, AVAILABILITY_GROUP],
        excludePersonIds: ownPersonId ? [ownPersonId] : [],
        requestStatus: [PENDING_APPROVAL],
        startTimestamp: getStartOfDayTimestamp(),
      },
    },
    { skip: !isManager },
  );

  // The order counts twice: it is the order in the bar, and `shown` takes the first route that
  // matches the path. `onPress` is added when the bar is drawn, since `open` needs `shown`, which
  // needs this list.
  const tabs: readonly Omit<NavButton, "onPress">[] = [
    {
      label: t("Dashboard"),
      icon: "view-agenda-outline",
      selectedIcon: "view-agenda",
      route: SCHEDULING_ROUTES.DASHBOARD,
    },
    { label: t("Calendar"), icon: "calendar", route: SCHEDULING_ROUTES.CALENDAR },
    {
      label: t("Availability"),
      icon: "checkbox-marked-circle-outline",
      selectedIcon: "check-circle-outline",
      route: SCHEDULING_ROUTES.AVAILABILITY_OVERVIEW,
    },
  ];
  const managerTab = {
    label: t("Manage"),
    icon: "thumb-up-outline",
    selectedIcon: "thumb-up",
    route: SCHEDULING_ROUTES.MANAGE,
    hasDot: hasPendingRequests(data?.allScheduleEvents),
  } as const;
  // `shown` is looked up in this list, so somebody who isn't offered the manager's tab never sees
  // it lit, whatever the path.
  const offered = isManager ? [...tabs, managerTab] : tabs;

  // An unknown path shows the dashboard.
  const shown =
    offered.find(({ route }) => doesBasePathMatch(location.pathname, route))?.route ??
    SCHEDULING_ROUTES.DASHBOARD;
  // Only the calendar keeps its grouping: with `?groupBy=role` in the address, a press on the
  // calendar's tab leads to its route with `?groupBy=role`, and other parameters are dropped. A
  // press on another tab drops the grouping too.
  const open = (route: string) => {
    const groupBy = new URLSearchParams(location.search).get("groupBy");
    const keepsGroups = route === SCHEDULING_ROUTES.CALENDAR && groupBy !== null;
    const path = keepsGroups ? `${route}?${new URLSearchParams({ groupBy }).toString()}` : route;
    // Compares the bare routes, not the paths with their query, so a calendar with other
    // parameters still counts as the present tab. On an unknown path the dashboard is `shown`, and
    // a press on it replaces that path.
    if (route !== shown) return push(path);
    // A press on the present tab leads to its start, such as today's calendar, and to what is new there.
    replace(path);
    SyncSubscriptionRegistry.askServerAgain();
  };
  return (
    <BottomNavBar path={shown} buttons={offered.map((tab) => ({ ...tab, onPress: () => open(tab.route) }))} />
  );
};
