import { graphql } from "react-relay";
import { getCurrentModeInput } from "../../graphql/client/currentMode";
import { localEnvironment } from "../../graphql/client/environments";
import { fetchQueryData } from "../../graphql/client/fetchQueryData";
import { prepareToRead } from "../../graphql/client/networkLocal";
import { useLatestAnswer } from "../../graphql/client/useLatestAnswer";
import { useLiveQuery } from "../../graphql/client/useLiveQuery";
import type { usePeopleQuery } from "./__generated__/usePeopleQuery.graphql";

/** A person with what the pop-ups of the time clock need. Ids are global ids. */
export type ClockPerson = NonNullable<usePeopleQuery["response"]["people"]>[number];

const QUERY = graphql`
  query usePeopleQuery($mode: ModeInput!, $settingsFilter: SettingsFilter!) {
    people(mode: $mode, filter: { includeClockedIn: true }) {
      id
      firstName
      lastName
      pin
      phoneNumbers {
        id
        number
        typedNumber
      }
      profilePic {
        id
        fileURI
        thumbnail {
          id
          fileURI
        }
      }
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
    settings(mode: $mode, filter: $settingsFilter) {
      id
      punchWindow
      flagOutsideWindow
      maxShiftSeconds
      shouldBlockEarlyPunches
      allowUnpaidBreaks
      shouldAllowManualPunches
    }
  }
`;

void prepareToRead(QUERY);

/** Loads the people, so that the next drawing has them at once. */
export const readPeople = () => {
  const mode = getCurrentModeInput();
  return fetchQueryData<usePeopleQuery>(localEnvironment, QUERY, { mode, settingsFilter: mode });
};

/**
 * The people of the location with their latest punch. A punch on this device shows at once, and one on another device
 * when it has arrived.
 */
export const usePeople = () => {
  const query = useLiveQuery<usePeopleQuery>(QUERY, {});
  return { query, answer: useLatestAnswer(query) };
};
