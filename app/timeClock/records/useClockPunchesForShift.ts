import { graphql } from "react-relay";
import { useLiveQuery } from "../../graphql/client";
import type { PunchWithBreaks } from "../rules/types";
import type { useClockPunchesForShiftQuery as Query } from "./__generated__/useClockPunchesForShiftQuery.graphql";

/** All punches of a shift, since people may clock out in the middle of it. Null until they are known, or without a shift. */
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
