/*
 * Loads the events of one person together with the days of the schedule, and builds the weeks that
 * the views draw. The start of the week is worked out anew on each render and sets both filters.
 * Callers get the query beside the weeks, so they can tell loading and failure from an empty
 * schedule.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useMinute } from "../../../components/useMinute";
import { fromSeconds } from "../../../core/time";
import { useQuery } from "../../../graphql/client";
import { NUM_DAYS_IN_WEEK } from "../../constants";
import { getStoreWeekStartsOn } from "../../model/companyRules";
import { getStartOfWeekTimestamp } from "../../model/dates";
import { getLastScheduleDay } from "../../model/events";
import type { AllowedShiftStatus } from "../../model/records";
import { buildStructuredSchedule } from "../../model/weeks";
import type { useSchedule_online_Query } from "./__generated__/useSchedule_online_Query.graphql";

/**
 * With mask: false, Relay puts the fields of the fragments straight into the result, so
 * buildStructuredSchedule can read them without a useFragment for each. The name has to begin with
 * that of the module, as Relay demands.
 */
const query = graphql`
  query useSchedule_online_Query(
    $mode: ModeInput!
    $scheduleEventsFilter: ScheduleEventsFilter
    $scheduleDaysFilter: ScheduleDaysFilter
  ) {
    allScheduleEvents(mode: $mode, filter: $scheduleEventsFilter) {
      edges {
        node {
          scheduleShift {
            ...shift_fields @relay(mask: false)
            person {
              ...shift_contact @relay(mask: false)
            }
            # Of a trade, the coworker's shift stands in the schedule too.
            swapRequest {
              scheduleShift {
                person {
                  ...shift_contact @relay(mask: false)
                }
              }
              requestedShift {
                person {
                  ...shift_contact @relay(mask: false)
                }
              }
            }
          }
          scheduleAvailability {
            id
            type
            isApproved
            startTimestamp
            endTimestamp
          }
        }
      }
    }
    allScheduleDays(mode: $mode, filter: $scheduleDaysFilter) {
      edges {
        node {
          dayTimestamp
        }
      }
    }
  }
`;

/** Somebody's schedule at all their locations, from last week on. */
export const useSchedule = (personId: string | undefined, allowedShiftStatus?: AllowedShiftStatus) => {
  // Used for the filters and again for building the weeks. Both need the same first day, or the
  // loaded span wouldn't begin where a week does.
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  // Shifts end and days begin while somebody looks at them.
  useMinute();
  const startOfWeek = getStartOfWeekTimestamp(weekStartsOn);
  // Subtracts days of the calendar, not 7 × 24 hours, since a week in which the clocks change is
  // an hour shorter or longer.
  const startOfLastWeek = fromSeconds(startOfWeek).subtract(NUM_DAYS_IN_WEEK, "day").unix();
  // Events are asked for from last week on, the days of the schedule only from this week. Without
  // a person the query is skipped, so the empty list of ids isn't sent.
  const result = useQuery<useSchedule_online_Query>(
    query,
    {
      scheduleEventsFilter: {
        includeAllLocations: true,
        personIds: personId ? [personId] : [],
        startTimestamp: startOfLastWeek,
      },
      scheduleDaysFilter: { startTimestamp: startOfWeek },
    },
    { skip: !personId },
  );
  const { data } = result;
  // Without events the server has failed, which is not the same as a week without shifts.
  const myStructuredSchedule = data?.allScheduleEvents
    ? buildStructuredSchedule({
        allScheduleEvents: data.allScheduleEvents,
        lastScheduleDay: getLastScheduleDay(data.allScheduleDays),
        personId,
        weekStartsOn,
        allowedShiftStatus,
      })
    : null;
  // The whole result goes out, since ScheduleView needs its loading state and its retry.
  return { query: result, myStructuredSchedule };
};
