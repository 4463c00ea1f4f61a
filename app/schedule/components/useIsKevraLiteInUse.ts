import { graphql } from "react-relay";
import { getConnectionNodes, useQuery } from "../../graphql/client";
import { SCHEDULING_RELEASE_DATE } from "../constants";
import { ScheduleAvailabilityType } from "../enums";
import type { useIsKevraLiteInUse_online_Query } from "./__generated__/useIsKevraLiteInUse_online_Query.graphql";

const query = graphql`
  query useIsKevraLiteInUse_online_Query(
    $mode: ModeInput!
    $first: Int
    $filter: ScheduleAvailabilitiesFilter
  ) {
    allScheduleAvailabilities(mode: $mode, first: $first, filter: $filter) {
      edges {
        node {
          id
        }
      }
    }
  }
`;

/**
 * Whether somebody still has requests of the older application, which go when their first week of availability is approved.
 * Undefined until the server has answered; a failure keeps nobody from approving.
 */
export const useIsKevraLiteInUse = (personId: string | undefined): boolean | undefined => {
  const { data, error, offline } = useQuery<useIsKevraLiteInUse_online_Query>(
    query,
    {
      first: 1,
      filter: {
        personId,
        startTimestamp: SCHEDULING_RELEASE_DATE,
        filterByRejected: false,
        filterOutExceptions: true,
        filterOutGroups: true,
        types: [ScheduleAvailabilityType.Unavailable],
      },
    },
    { skip: personId === undefined },
  );
  if (data) return getConnectionNodes(data.allScheduleAvailabilities).length > 0;
  return error || offline ? false : undefined;
};
