import { graphql } from "relay-runtime";
import { getCurrentModeInput } from "../../graphql/client/currentMode";
import { localEnvironment } from "../../graphql/client/environments";
import { fetchQueryData } from "../../graphql/client/fetchQueryData";
import type { readLatestPunchQuery as Query } from "./__generated__/readLatestPunchQuery.graphql";

/**
 * Reads the person's latest punch from the database. The screen may not show yet that they have used another device.
 * `personId` is a global id.
 */
export const readLatestPunch = async (personId: string) => {
  const data = await fetchQueryData<Query>(
    localEnvironment,
    graphql`
      query readLatestPunchQuery($id: ID!, $mode: ModeInput!) {
        person(id: $id, mode: $mode) {
          id
          latestClockPunch {
            id
            clockInTimestamp
            clockOutTimestamp
            shiftActivities {
              id
              startTimestamp
              endTimestamp
            }
          }
        }
      }
    `,
    { id: personId, mode: getCurrentModeInput() },
  );
  return data?.person?.latestClockPunch ?? null;
};
