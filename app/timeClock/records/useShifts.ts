import { useState } from "react";
import { graphql } from "react-relay";
import { useLiveQuery } from "../../graphql/client";
import { getShiftsFilter } from "../rules/shifts";
import type { PunchSettings } from "../rules/types";
import type { useShiftsQuery as Query } from "./__generated__/useShiftsQuery.graphql";

/**
 * The shifts with which a punch is compared that the person is about to make. They are those of the first drawing. `since` is
 * for a clock-in that was forgotten: the earliest time at which it can have been.
 */
export const useShifts = (
  person: Parameters<typeof getShiftsFilter>[0],
  now: number,
  settings: PunchSettings,
  since?: number,
) => {
  const [filter] = useState(() => getShiftsFilter(person, now, settings, since));
  return useLiveQuery<Query>(
    graphql`
      query useShiftsQuery($filter: ScheduleShiftsFilter, $mode: ModeInput!) {
        scheduleShifts(filter: $filter, mode: $mode) {
          startTimestamp
          endTimestamp
          id
          scheduleShiftActivities {
            id
            minutes
          }
        }
      }
    `,
    { filter },
  );
};
