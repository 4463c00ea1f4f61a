import { useState } from "react";
import { graphql } from "react-relay";
import { useLiveQuery } from "../../graphql/client";
import { getShiftsFilter } from "../rules/shifts";
import type { PunchSettings } from "../rules/types";
import type { useShiftsQuery as Query } from "./__generated__/useShiftsQuery.graphql";

/**
 * The shifts that a person's next punch is compared with. The time of the first drawing counts. `since` is the earliest
 * possible time of a forgotten clock-in.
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
