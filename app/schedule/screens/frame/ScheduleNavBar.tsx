import { useSelector } from "react-redux";
import { t } from "../../../core/translator";
import { selectIsSchedulingAdminAndUp } from "../../../state/auth/personAuth";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { BottomNavBar, doesBasePathMatch, type NavButton } from "./BottomNavBar";

/** Leads from one tab of the schedule to the other. */
export const ScheduleNavBar = () => {
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const { location, push } = useAnimatedRouter();

  const getCalendarQuery = (): string => {
    const groupBy = new URLSearchParams(location.search).get("groupBy");
    return groupBy === null ? "" : `?${new URLSearchParams({ groupBy }).toString()}`;
  };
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
  const managerTabs: typeof tabs = [
    {
      label: t("Manage"),
      icon: "thumb-up-outline",
      selectedIcon: "thumb-up",
      route: SCHEDULING_ROUTES.MANAGE,
    },
  ];
  const offered = isManager ? [...tabs, ...managerTabs] : tabs;
  // It also stands where a path leads nowhere.
  const present =
    offered.find(({ route }) => doesBasePathMatch(location.pathname, route))?.route ??
    SCHEDULING_ROUTES.DASHBOARD;
  const open = (route: string) => {
    if (route === present) return;
    push(route === SCHEDULING_ROUTES.CALENDAR ? route + getCalendarQuery() : route);
  };
  return (
    <BottomNavBar
      path={present}
      buttons={offered.map((tab) => ({ ...tab, onPress: () => open(tab.route) }))}
    />
  );
};
