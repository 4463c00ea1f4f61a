/*
 * Queries the shifts that overlap a time off and lists them in a warning. The server narrows them
 * down by person and time; the client then drops other locations, shifts that are over and late
 * shifts from the evening before. What remains becomes lines of text, cut to a few, and QueryState
 * decides between these and the message for a failed query.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { fromSeconds, nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { getConnectionNodes, QueryState, useQuery } from "../../graphql/client";
import { selectRelayLocationId } from "../../state/auth/deviceAuth";
import { selectSettings } from "../../state/settings/companySettings";
import { getDayStartHour } from "../model/companyRules";
import { areTimestampsAllDay } from "../model/dates";
import { getTimeOffTimeFrame } from "../timeOff/span";
import type { StillScheduled_online_Query } from "./__generated__/StillScheduled_online_Query.graphql";
import { Caution } from "./Caution";

/**
 * Sorted by start, because the list is cut after the first few and those should be the earliest.
 */
const query = graphql`
  query StillScheduled_online_Query($mode: ModeInput!, $filter: ScheduleShiftsFilter) {
    allScheduleShifts(
      mode: $mode
      filter: $filter
      sortOrder: { orderBy: "startTime", orderDirection: "ASC" }
    ) {
      edges {
        node {
          id
          startTimestamp
          endTimestamp
          location {
            id
            name
          }
        }
      }
    }
  }
`;

interface Props {
  readonly personId: string;
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  /** Where the time off is for. Without any it is everywhere. */
  readonly locationIds: readonly string[];
}

/** More would push the days of the time off out of view on a phone. */
const MOST_NAMED = 3;

/** Names the shifts that somebody has during their time off. An approval takes none of them away. */
export const StillScheduled = ({ personId, startTimestamp, endTimestamp, locationIds }: Props) => {
  // A shift's location is named only if it differs from this one.
  const ownLocationId = useSelector(selectRelayLocationId);
  const { dayStartHour } = useSelector(selectSettings);
  // Whoever closes on the evening before a day off leaves after midnight.
  const endOfNight = areTimestampsAllDay(startTimestamp, endTimestamp)
    ? fromSeconds(startTimestamp).hour(getDayStartHour(dayStartHour)).unix()
    : startTimestamp;
  // Two spans overlap if each starts before the other ends, hence the crossed timestamps. All
  // locations are asked for, as the time off may concern others than this device's.
  const result = useQuery<StillScheduled_online_Query>(query, {
    filter: {
      personId,
      startingBeforeTimestamp: endTimestamp,
      endingAfterTimestamp: startTimestamp,
      includeAllLocations: true,
      includeUnpublished: false,
    },
  });
  // With a day off from midnight and a day start at 4, a shift from 5 PM to 1 AM is dropped, as it
  // began earlier and ends before 4. One from 10 PM to 6 AM stays, and so does one from midnight
  // to 4 AM, because it begins within the time off. A shift without an end counts as over.
  const shifts = getConnectionNodes(result.data?.allScheduleShifts)
    .filter(({ location }) => locationIds.length === 0 || locationIds.includes(location?.id ?? ""))
    .filter(({ endTimestamp: end }) => (end ?? 0) > nowInSeconds())
    .filter(
      ({ startTimestamp: start, endTimestamp: end }) =>
        (start ?? 0) >= startTimestamp || (end ?? 0) > endOfNight,
    )
    .map(({ location, ...shift }) =>
      [getTimeOffTimeFrame(shift), location?.id !== ownLocationId && location?.name]
        .filter(Boolean)
        .join(", "),
    );
  // Used both for a failed query and for being offline, so that missing data isn't mistaken for a
  // free schedule.
  const unread = t("Unable to load the schedule.");
  return (
    <QueryState inline query={result} data={shifts} failed={unread} offline={unread}>
      {(all) => {
        // The assertion on named[0] below relies on at least one shift being here.
        const named = all.slice(0, MOST_NAMED);
        // Five shifts give three lines and "+2 more".
        if (all.length > MOST_NAMED) named.push(t("+%{count} more", { count: all.length - MOST_NAMED }));
        // Several stand below each other.
        const lines = named.length > 1 ? ["", ...named].join("\n") : named[0]!;
        return <Caution text={t("Still on the schedule: %{shifts}", { shifts: lines })} />;
      }}
    </QueryState>
  );
};
