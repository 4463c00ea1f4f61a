/*
 * Reads the schedules of one list template from the server. The fragment names the fields of a
 * schedule once, and the query spreads it unmasked, so readSchedules can return the schedules as
 * plain data without a Relay hook.
 */
import { graphql } from "react-relay";
import { fetchQueryData, onlineEnvironment } from "../../../graphql/client";
import type { schedulesQuery as SchedulesQuery } from "./__generated__/schedulesQuery.graphql";
import type { ListSchedule } from "./schedule";

export type { SchedulesQuery };

// Mutations ask for this fragment too, so that the screen shows what they have changed at once.
graphql`
  fragment schedulesQuery_listSchedule on ListSchedule {
    id
    isActive
    location {
      id
    }
    displayTimes {
      id
      isActive
      hour
      minute
      timeToComplete {
        time
        unit
      }
      timeToExpire {
        time
        unit
      }
    }
    daysToRepeat {
      daysOfTheWeek {
        days
        weeksInMonth
      }
      daysOfTheMonth
      interval {
        repeatInterval {
          number
          unit
        }
        startTimestamp
      }
    }
    monthsToRepeat
  }
`;

export const schedulesQuery = graphql`
  query schedulesQuery($id: ID!, $listSchedulesFilter: ListSchedulesFilter, $languageCodes: [String!]) {
    listTemplate(id: $id) {
      id
      title
      localizedTitles(languageCodes: $languageCodes) {
        languageCode
        localizedText
      }
      listSchedules(filter: $listSchedulesFilter) {
        ...schedulesQuery_listSchedule @relay(mask: false)
      }
    }
  }
`;

/**
 * readSchedules sends this as the filter, so it asks for active schedules alone.
 */
export const IN_FORCE = { isActive: true };

/** The schedules as the server has them now. */
export const readSchedules = async (listId: string): Promise<readonly ListSchedule[]> => {
  const data = await fetchQueryData<SchedulesQuery>(onlineEnvironment, schedulesQuery, {
    id: listId,
    listSchedulesFilter: IN_FORCE,
  });
  // A missing template and a missing list of schedules both end in an error, so a caller can't
  // mistake a failed read for a template without schedules. An empty array is truthy and is
  // returned as it is.
  if (!data?.listTemplate?.listSchedules) throw new Error("The schedules could not be read");
  return data.listTemplate.listSchedules;
};
