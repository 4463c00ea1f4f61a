/*
 * Asks in one request for the offers, the person's roles and the person's own shifts, because an
 * offer can be judged only with all three. The shift fields are unmasked, so plain functions can
 * read them from the answer without a fragment hook.
 */
import { graphql } from "react-relay";
import type { GivenVariables } from "../../../graphql/client/useQuery";
import { ScheduleEventRequestStatusType, ScheduleEventRequestType } from "../../enums";
import type { pickupsQuery_online_Query } from "./__generated__/pickupsQuery_online_Query.graphql";

/** The shifts to pick up at all of a person's locations, with what tells whether the person can take them. */
export const query = graphql`
  query pickupsQuery_online_Query(
    $mode: ModeInput!
    $personId: ID!
    $scheduleEventsFilter: ScheduleEventsFilter
    $scheduleShiftsFilter: ScheduleShiftsFilter
  ) {
    person(id: $personId) {
      id
      roles {
        id
      }
    }
    allScheduleEvents(mode: $mode, filter: $scheduleEventsFilter) {
      edges {
        node {
          scheduleShift {
            ...shift_fields @relay(mask: false)
          }
        }
      }
    }
    allScheduleShifts(
      mode: $mode
      filter: $scheduleShiftsFilter
      sortOrder: { orderBy: "startTime", orderDirection: "ASC" }
    ) {
      edges {
        node {
          id
          startTimestamp
          endTimestamp
        }
      }
    }
  }
`;

/**
 * Own shifts are chosen by their end, not their start: at 14:00 one from 12:00 to 16:00 is still
 * needed to find what overlaps it. Both filters span all locations, since a clash can come from
 * another one. The mode is left for others to supply.
 */
export const getPickupsVariables = (
  personId: string,
  now: number,
): GivenVariables<pickupsQuery_online_Query> => ({
  personId,
  scheduleEventsFilter: {
    includeAllLocations: true,
    requestStatus: [
      ScheduleEventRequestStatusType.PENDING_ACCEPTANCE,
      ScheduleEventRequestStatusType.PENDING_APPROVAL,
    ],
    requestType: [ScheduleEventRequestType.PICKUP],
    startTimestamp: now,
  },
  scheduleShiftsFilter: { endingAfterTimestamp: now, includeAllLocations: true, personId },
});
