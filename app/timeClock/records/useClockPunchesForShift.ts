import { graphql } from "react-relay";
import { useLiveQuery } from "../../graphql/client";
import type { PunchWithBreaks } from "../rules/types";
import type { useClockPunchesForShiftQuery as Query } from "./__generated__/useClockPunchesForShiftQuery.graphql";

/**
 * All punches of a shift, as people may clock out in the middle of it. Null without a shift, and until they are read.
 */
export const useClockPunchesForShift = (
  shiftId: string | undefined,
): readonly PunchWithBreaks[] | null | undefined => {
  const { data } = useLiveQuery<Query>(
    graphql`
      query useClockPunchesForShiftQuery($filter: ClockPunchesForShiftFilter, $mode: ModeInput!) {
        clockPunchesForShift(filter: $filter, mode: $mode) {
          id
          shiftActivities {
            id
            startTimestamp
            endTimestamp
          }
        }
      }
    `,
    { filter: { scheduleShiftId: shiftId } },
    { skip: shiftId === undefined },
  );
  return data?.clockPunchesForShift;
};
