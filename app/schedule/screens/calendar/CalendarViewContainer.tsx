import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useMinute } from "../../../components/useMinute";
import { nowInSeconds } from "../../../core/time";
import { useQuery } from "../../../graphql/client";
import { parseQuery, type QueryValues, stringifyQuery } from "../../../router/queryString";
import { selectAuthedPersonId, selectLoggedInPersonRoles } from "../../../state/auth/personAuth";
import { GroupBy } from "../../enums";
import { DEFAULT_GROUP_BY, formatCalendarShifts, getDayTimestampFromUrl } from "../../model/calendar";
import { getStoreWeekStartsOn } from "../../model/companyRules";
import { getDayTimestamp, isTimestampToday } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import { buildSchedulingUrl, SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { CalendarViewContainer_online_Query } from "./__generated__/CalendarViewContainer_online_Query.graphql";
import { getDayVariables, useDayState } from "./calendarDay";
import { CalendarView } from "./CalendarView";

const query = graphql`
  query CalendarViewContainer_online_Query(
    $mode: ModeInput!
    $dayFilter: ScheduleShiftsFilter
    $publishedFilter: ScheduleDaysFilter
  ) {
    allScheduleShifts(
      mode: $mode
      filter: $dayFilter
      sortOrder: { orderBy: "startTime", orderDirection: "ASC" }
    ) {
      edges {
        node {
          ...shift_fields @relay(mask: false)
        }
      }
    }
    allScheduleDays(mode: $mode, filter: $publishedFilter) {
      edges {
        node {
          dayTimestamp
        }
      }
    }
  }
`;

/** All shifts of the location on a day. The address names the day and how they are grouped. */
const CalendarViewContainer = () => {
  const { location, pushRight, replace } = useAnimatedRouter();
  const address = parseQuery(location.search);
  const personId = useSelector(selectAuthedPersonId);
  const roles = useSelector(selectLoggedInPersonRoles);
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  // Draws the shifts again each minute, since the ended ones stand apart.
  useMinute();

  const dayTimestamp = getDayTimestampFromUrl(location);
  const known = Object.values(GroupBy).find((groupBy) => groupBy === address.groupBy);
  const groupBy = known ?? DEFAULT_GROUP_BY;
  const result = useQuery<CalendarViewContainer_online_Query>(
    query,
    getDayVariables(dayTimestamp, isTimestampToday(dayTimestamp)),
  );
  const connection = result.data?.allScheduleShifts;
  const day = useDayState(result, connection);
  // Today's page also has whoever works since yesterday, until their shift is over.
  const isOfDay = ({ startTimestamp, endTimestamp }: FormattedShift) =>
    startTimestamp >= getDayTimestamp(dayTimestamp) || endTimestamp > nowInSeconds();
  const roleIds = new Set(roles.map(({ id }) => id));

  // Back leads out of the calendar, not through the days that were looked at.
  const show = (changes: QueryValues) =>
    replace(`${SCHEDULING_ROUTES.CALENDAR}?${stringifyQuery({ ...address, ...changes })}`);
  const openShift = ({ parentId }: FormattedShift) => {
    if (!parentId) return;
    const params = { dayTimestamp, groupBy };
    pushRight(
      buildSchedulingUrl({ routePath: SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS, shiftId: parentId, params }),
    );
  };
  return (
    <CalendarView
      {...day}
      dayTimestamp={dayTimestamp}
      // Today has no address of its own, or it would stay open after midnight.
      onDateChange={(day) => show({ dayTimestamp: isTimestampToday(day) ? undefined : day })}
      groupBy={groupBy}
      onGroupByChange={(groupBy) => show({ groupBy })}
      weekStartsOn={weekStartsOn}
      calendarViewShifts={formatCalendarShifts(connection, personId, roleIds).filter(isOfDay)}
      onCardPress={openShift}
    />
  );
};

export default CalendarViewContainer;
