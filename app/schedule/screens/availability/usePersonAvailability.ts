/*
 * Loads somebody's weeks, exceptions and the two settings that go with them in a single query, and
 * turns the raw answer into the items that the screens work with. The query's own state is
 * returned beside the result, while `availability` stays empty until there is data. Without a
 * person nothing is asked.
 */
import { useMemo, useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { now, nowInSeconds } from "../../../core/time";
import { type Query, useQuery } from "../../../graphql/client";
import type { AvailabilityExceptionItem, AvailabilityGroupItem } from "../../availability/records";
import { buildAvailabilityExceptions, buildAvailabilityGroups } from "../../availability/requests";
import { ScheduleEventRequestStatusType } from "../../enums";
import { getDayStartHour, getStoreWeekStartsOn } from "../../model/companyRules";
import type {
  usePersonAvailability_online_Query,
  usePersonAvailability_online_Query$data,
} from "./__generated__/usePersonAvailability_online_Query.graphql";

/**
 * `mask: false` puts the fields of both fragments straight into the answer. The build functions
 * get plain nodes and need no fragment hook, and the generated `$data` type lists the fields.
 */
const query = graphql`
  query usePersonAvailability_online_Query(
    $mode: ModeInput!
    $settingsFilter: SettingsFilter!
    $scheduleAvailabilityGroupsFilter: ScheduleAvailabilityGroupsFilter
    $scheduleAvailabilityGroupsSortOrder: OrderScheduleAvailabilitiesInput
    $scheduleAvailabilityExceptionsFilter: ScheduleAvailabilityExceptionsFilter
    $scheduleAvailabilityExceptionsSortOrder: OrderScheduleAvailabilitiesInput
  ) {
    allScheduleAvailabilityGroups(
      mode: $mode
      filter: $scheduleAvailabilityGroupsFilter
      sortOrder: $scheduleAvailabilityGroupsSortOrder
    ) {
      edges {
        node {
          ...availabilityFields_group @relay(mask: false)
        }
      }
    }
    allScheduleAvailabilityExceptions(
      mode: $mode
      filter: $scheduleAvailabilityExceptionsFilter
      sortOrder: $scheduleAvailabilityExceptionsSortOrder
    ) {
      edges {
        node {
          ...availabilityFields_exception @relay(mask: false)
        }
      }
    }
    settings(mode: $mode, filter: $settingsFilter) {
      allowPreferred
      dayStartHour
    }
  }
`;

const { APPROVED, DENIED, PENDING_APPROVAL } = ScheduleEventRequestStatusType;
/**
 * Oldest first, for weeks and exceptions alike.
 */
const BY_START = { orderBy: "startTimestamp", orderDirection: "ASC" } as const;

/** The start for queries of weeks. Weeks that began earlier and still apply come too. */
export const getStartOfLastYear = (): number => now().startOf("day").subtract(1, "year").unix();

export interface PersonAvailability {
  readonly groups: readonly AvailabilityGroupItem[];
  readonly exceptions: readonly AvailabilityExceptionItem[];
  readonly allowPreferred: boolean;
  readonly dayStartHour: number;
}

/** Everything that somebody has said of when they can work. `hasPast` adds exceptions that are over. */
export const usePersonAvailability = (
  personId: string | undefined,
  { hasPast = false } = {},
): {
  readonly query: Query<usePersonAvailability_online_Query$data>;
  readonly availability: PersonAvailability | null;
} => {
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  // Taken once, when the component mounts. `nowInSeconds` moves on, so reading it during each
  // render would change the variables and ask the server again and again.
  const [[lastYear, opened]] = useState(() => [getStartOfLastYear(), nowInSeconds()] as const);
  // Weeks are filtered by start and not by status, exceptions by three kinds of status. With
  // `hasPast` the spread of false adds nothing, so exceptions have no limit in time; otherwise the
  // moment of opening is the limit.
  const result = useQuery<usePersonAvailability_online_Query>(
    query,
    {
      scheduleAvailabilityGroupsFilter: { personId, startTimestamp: lastYear },
      scheduleAvailabilityGroupsSortOrder: BY_START,
      scheduleAvailabilityExceptionsFilter: {
        personId,
        requestStatus: [PENDING_APPROVAL, APPROVED, DENIED],
        ...(!hasPast && { startTimestamp: opened }),
      },
      scheduleAvailabilityExceptionsSortOrder: BY_START,
    },
    { skip: !personId },
  );
  const { data } = result;
  // Keeps the same object until the data or the first day of the week changes, so that callers may
  // depend on its identity. Without an answer on preferred hours they count as not allowed.
  const availability = useMemo(
    () =>
      data && {
        groups: buildAvailabilityGroups(data.allScheduleAvailabilityGroups, weekStartsOn),
        exceptions: buildAvailabilityExceptions(data.allScheduleAvailabilityExceptions),
        allowPreferred: data.settings?.allowPreferred ?? false,
        dayStartHour: getDayStartHour(data.settings?.dayStartHour),
      },
    [data, weekStartsOn],
  );
  return { query: result, availability };
};
