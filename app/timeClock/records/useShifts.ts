import { useState } from "react";
import { graphql } from "react-relay";
import { SIX_HOUR_SECONDS } from "../../core/constants";
import { useLiveQuery } from "../../graphql/client/useLiveQuery";
import { isClockedIn } from "../rules/punchState";
import type { ClockedPerson, PunchSettings } from "../rules/types";
import type { useShiftsQuery as Query } from "./__generated__/useShiftsQuery.graphql";

interface Person extends ClockedPerson {
  readonly id: string;
}

/** From the clock-in if the person is clocked in, and else from now, until six hours ahead. */
export const getShiftsFilter = (
  person: Person,
  now: number,
  { punchWindow }: PunchSettings,
  since = (isClockedIn(person) && person.latestClockPunch?.clockInTimestamp) || now,
) => ({
  personId: person.id,
  startingBeforeTimestamp: now + SIX_HOUR_SECONDS,
  endingAfterTimestamp: since - (punchWindow ?? 0),
});

/**
 * The shifts with which a punch is compared that the person is about to make. They are those of the first drawing. `since` is
 * for a clock-in that was forgotten: the earliest time at which it can have been.
 */
export const useShifts = (person: Person, now: number, settings: PunchSettings, since?: number) => {
  const [filter] = useState(() => getShiftsFilter(person, now, settings, since));
  return useLiveQuery<Query>(
    graphql`
      query useShiftsQuery($filter: ScheduleShiftsFilter, $mode: ModeInput!) {
        scheduleShifts(filter: $filter, mode: $mode) {
          startTimestamp
          endTimestamp
          isCurrentPublishedVersion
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
