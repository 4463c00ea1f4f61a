/*
 * Looks up the time off already requested by the person concerned and shows one caution for each
 * request that overlaps the chosen time frame. It only informs and reports nothing back to its
 * parent. It renders nothing while the frame is incomplete, the data hasn't arrived or nothing
 * overlaps.
 */
import { useState } from "react";
import { View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { getConnectionNodes, useQuery } from "../../../graphql/client";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { Caution } from "../../components/Caution";
import { ScheduleAvailabilityType } from "../../enums";
import { getStartOfDayTimestamp } from "../../model/dates";
import { useProxyPersonId } from "../../proxyMode";
import { getTimeOffTimeFrame } from "../../timeOff/span";
import type { EarlierRequests_online_Query } from "./__generated__/EarlierRequests_online_Query.graphql";
import type { TimeFrame } from "./RequestTimeframeInputSection";

const query = graphql`
  query EarlierRequests_online_Query($mode: ModeInput!, $filter: ScheduleAvailabilitiesFilter) {
    allScheduleAvailabilities(mode: $mode, filter: $filter) {
      edges {
        node {
          id
          startTimestamp
          endTimestamp
        }
      }
    }
  }
`;

interface Props extends TimeFrame {
  /** The request that is being changed. */
  readonly requestId: string | undefined;
}

/** Tells whoever asks for time off which of it they have asked for before. They can still send the request. */
export const EarlierRequests = ({ start, end, requestId }: Props) => {
  const ownPersonId = useSelector(selectAuthedPersonId);
  const personId = useProxyPersonId() ?? ownPersonId;
  // Computed once and kept, so the query's variables stay the same from render to render.
  const [today] = useState(getStartOfDayTimestamp);
  const { data } = useQuery<EarlierRequests_online_Query>(query, {
    filter: {
      personId,
      types: [ScheduleAvailabilityType.Timeoff],
      startTimestamp: today,
      filterByRejected: false,
    },
  });
  // Must stay below the hooks, because React needs the same hooks to run in every render.
  if (start === null || end === null) return null;
  // Frames that merely touch don't overlap: with 20 to 30 chosen, a request from 10 to 20 fails
  // `20 > 20`. A request without a start or an end is left out, since the fallback compares a
  // bound with itself. The request being changed is skipped, or it would warn about itself.
  const overlapping = getConnectionNodes(data?.allScheduleAvailabilities).filter(
    ({ id, startTimestamp, endTimestamp }) =>
      id !== requestId && (startTimestamp ?? end) < end && (endTimestamp ?? start) > start,
  );
  if (overlapping.length === 0) return null;
  return (
    <View>
      {overlapping.map((request) => (
        <Caution
          key={request.id}
          text={t("Already requested: %{timeFrame}", { timeFrame: getTimeOffTimeFrame(request) })}
        />
      ))}
    </View>
  );
};
