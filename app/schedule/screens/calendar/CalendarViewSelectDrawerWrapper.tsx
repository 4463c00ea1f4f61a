/*
 * Lets a person pick one shift from the shared calendar and hands it to whoever opened the drawer.
 * Day, grouping and selection live in local state, and a change of day changes the query
 * variables. The answer is turned into cards, some of them disabled, which CalendarView draws. A
 * tap on a usable card stores the shift and asks the drawer to close; only the drawer's onClose
 * then reports the result through complete or cancel.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import type { PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useQuery } from "../../../graphql/client";
import { selectAuthedPersonId, selectLoggedInPersonRoles } from "../../../state/auth/personAuth";
import { type GroupBy, ShiftStatus } from "../../enums";
import { buildCalendarDrawerShifts, DEFAULT_GROUP_BY, explainDisabledShift } from "../../model/calendar";
import { getStoreWeekStartsOn } from "../../model/companyRules";
import { getNextDayTimestamp, getStartOfDayTimestamp } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import type { CalendarViewSelectDrawerWrapper_online_Query } from "./__generated__/CalendarViewSelectDrawerWrapper_online_Query.graphql";
import { getDayVariables, useDayState } from "./calendarDay";
import { CalendarView } from "./CalendarView";

/**
 * The aliases are needed because allScheduleShifts is asked for twice with different arguments.
 * With mask: false the fragment fields are part of the result itself, so plain model functions can
 * read them without a fragment hook. Relay requires the query's name to start with the module's
 * name, so the two are renamed together.
 */
const query = graphql`
  query CalendarViewSelectDrawerWrapper_online_Query(
    $mode: ModeInput!
    $dayFilter: ScheduleShiftsFilter
    $overlappingFilter: ScheduleShiftsFilter
    $isOffering: Boolean!
    $ownFilter: ScheduleEventsFilter
    $publishedFilter: ScheduleDaysFilter
  ) {
    calendarDaySchedule: allScheduleShifts(
      mode: $mode
      filter: $dayFilter
      sortOrder: { orderBy: "startTime", orderDirection: "ASC" }
    ) {
      edges {
        node {
          ...shift_fields @relay(mask: false)
          person {
            roles {
              id
            }
          }
        }
      }
    }
    overlappingShifts: allScheduleShifts(mode: $mode, filter: $overlappingFilter) @include(if: $isOffering) {
      edges {
        node {
          ...shift_times @relay(mask: false)
          swapRequest {
            id
          }
        }
      }
    }
    userSchedule: allScheduleEvents(mode: $mode, filter: $ownFilter) {
      edges {
        node {
          scheduleShift {
            ...shift_times @relay(mask: false)
          }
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

interface Props extends PopupProps<{ readonly selectedShift: FormattedShift }> {
  /** The shift that the person offers for the coworker's. */
  readonly mySelectedShift: FormattedShift | null;
  readonly title: string;
}

/** The calendar in a drawer, to choose a coworker's shift for a trade. */
export const CalendarViewSelectDrawerWrapper = ({
  mySelectedShift,
  title,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const personId = useSelector(selectAuthedPersonId);
  const roles = useSelector(selectLoggedInPersonRoles);
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  // The function itself is passed, not its result, so React calls it just once, for the first
  // render.
  const [dayTimestamp, setDayTimestamp] = useState(getStartOfDayTimestamp);
  const [groupBy, setGroupBy] = useState<GroupBy>(DEFAULT_GROUP_BY);
  const [selectedShift, setSelectedShift] = useState<FormattedShift | null>(null);

  const result = useQuery<CalendarViewSelectDrawerWrapper_online_Query>(query, {
    ...getDayVariables(dayTimestamp),
    isOffering: mySelectedShift !== null,
    overlappingFilter: {
      startingBeforeTimestamp: mySelectedShift?.endTimestamp,
      endingAfterTimestamp: mySelectedShift?.startTimestamp,
      includeAllLocations: true,
      includeUnpublished: false,
    },
    ownFilter: {
      dataType: ["SHIFT"],
      personIds: personId ? [personId] : [],
      // A shift that begins on this day can last until the end of the next one.
      startTimestamp: dayTimestamp,
      endTimestamp: getNextDayTimestamp(getNextDayTimestamp(dayTimestamp)),
      includeAllLocations: true,
    },
  });
  const day = useDayState(result, result.data?.calendarDaySchedule);
  // The three results are undefined until there is data, and overlappingShifts also when nothing
  // is offered, so the builder has to accept that.
  const shifts = buildCalendarDrawerShifts({
    calendarDaySchedule: result.data?.calendarDaySchedule,
    overlappingShifts: result.data?.overlappingShifts,
    userSchedule: result.data?.userSchedule,
    mySelectedShift,
    personId,
    personRoleIds: new Set(roles.map(({ id }) => id)),
  });

  // A disabled card explains itself in a snackbar and leaves the drawer open with the selection as
  // it was. The second argument of onCardPress, the list of the day's shifts, isn't needed here.
  const choose = (shift: FormattedShift) => {
    if (shift.cardStatus === ShiftStatus.Disabled) {
      return SnackbarManager.show(explainDisabledShift(shift, mySelectedShift));
    }
    setSelectedShift(shift);
    requestClose();
  };
  // The back arrow only calls requestClose, so leaving without a choice finds selectedShift still
  // null and ends in cancel.
  return (
    <Drawer visible={open} onClose={() => (selectedShift ? complete({ selectedShift }) : cancel())}>
      <Drawer.Header title={title} closeIcon="arrow-left" onClose={requestClose} />
      <CalendarView
        {...day}
        dayTimestamp={dayTimestamp}
        onDateChange={setDayTimestamp}
        groupBy={groupBy}
        onGroupByChange={setGroupBy}
        weekStartsOn={weekStartsOn}
        calendarViewShifts={shifts}
        onCardPress={choose}
      />
    </Drawer>
  );
};
