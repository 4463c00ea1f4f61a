/*
 * Holds the query for the shift trade events of one person and builds the variables that narrow
 * it. The filter takes any request status at all locations, and the sort order is descending by
 * the field that the caller names. Neither mode nor first is set here, and as the query requires a
 * mode, that has to be added before it is sent.
 */
import { graphql } from "react-relay";
import { fromSeconds } from "../../../core/time";
import type { GivenVariables } from "../../../graphql/client/useQuery";
import { OrderByScheduleEvents, ScheduleEventDataType, ScheduleEventRequestStatusType } from "../../enums";
import type { recentActivityQuery_online_Query } from "./__generated__/recentActivityQuery_online_Query.graphql";

/** Pickups, drops and trades that somebody takes part in, at all their locations. */
export const query = graphql`
  query recentActivityQuery_online_Query(
    $mode: ModeInput!
    $first: Int
    $filter: ScheduleEventsFilter
    $sortOrder: OrderScheduleEventsInput
  ) {
    allScheduleEvents(mode: $mode, first: $first, filter: $filter, sortOrder: $sortOrder) {
      edges {
        node {
          type
          submitTimestamp
          updateTimestamp
          scheduleShiftTrade {
            ...requestFields_trade @relay(mask: false)
            scheduleShift {
              person {
                id
              }
            }
            approver {
              ...requestFields_person @relay(mask: false)
            }
            canceler {
              id
              firstName
            }
          }
        }
      }
    }
  }
`;

/**
 * Calendar months, not a fixed number of days: with a now on 15 August the window opens on 15
 * February. Both now and startTimestamp are in seconds.
 */
const NUM_MONTHS = 6;

/** Asks for the latest requests first. */
export const getRecentActivityVariables = (
  personId: string,
  now: number,
  orderBy: OrderByScheduleEvents,
): GivenVariables<recentActivityQuery_online_Query> => ({
  filter: {
    dataType: [ScheduleEventDataType.SHIFT_TRADE],
    includeAllLocations: true,
    personIds: [personId],
    requestStatus: [ScheduleEventRequestStatusType.ANY],
    startTimestamp: fromSeconds(now).subtract(NUM_MONTHS, "month").unix(),
  },
  sortOrder: { orderBy, orderDirection: "DESC" },
});
