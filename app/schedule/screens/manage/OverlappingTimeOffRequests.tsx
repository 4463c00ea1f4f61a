/*
 * Counts the other people whose time off, approved or still pending, falls into a given span, and
 * links to their requests. The connection that the count is made from is also handed to the next
 * screen, which therefore needs no query of its own.
 */
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { getConnectionNodes, useQuery } from "../../../graphql/client";
import { LinkButton } from "../../components/LinkButton";
import { ScheduleEventDataType, ScheduleEventRequestStatusType, ScheduleEventRequestType } from "../../enums";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { OverlappingTimeOffRequests_online_Query } from "./__generated__/OverlappingTimeOffRequests_online_Query.graphql";

const query = graphql`
  query OverlappingTimeOffRequests_online_Query($mode: ModeInput!, $filter: ScheduleEventsFilter) {
    allScheduleEvents(mode: $mode, filter: $filter) {
      edges {
        node {
          scheduleAvailability {
            id
            status
            submitTimestamp
            startTimestamp
            endTimestamp
            person {
              ...requestFields_person @relay(mask: false)
            }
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
}

/** How many others are off at the same time, or want to be. A press shows their requests. */
export const OverlappingTimeOffRequests = ({ personId, startTimestamp, endTimestamp }: Props) => {
  const { pushRight } = useAnimatedRouter();
  // The end is moved back by one because the span doesn't include it. For time off from 1000 to
  // 2000 the filter ends at 1999, so a request that begins at 2000, when this one is over, stays
  // out.
  const { data } = useQuery<OverlappingTimeOffRequests_online_Query>(query, {
    filter: {
      dataType: [ScheduleEventDataType.AVAILABILITY],
      excludePersonIds: [personId],
      requestStatus: [
        ScheduleEventRequestStatusType.APPROVED,
        ScheduleEventRequestStatusType.PENDING_APPROVAL,
      ],
      requestType: [ScheduleEventRequestType.TIMEOFF],
      startTimestamp,
      endTimestamp: endTimestamp - 1,
    },
  });
  const allScheduleEvents = data?.allScheduleEvents;
  // Counts people and not requests: two requests by one person and one by another make 2. The next
  // screen lists requests, so it can show more rows than this number.
  const count = new Set(
    getConnectionNodes(allScheduleEvents).map(({ scheduleAvailability }) => scheduleAvailability?.person?.id),
  ).size;
  // Also the case while the query has no data yet, so the link appears only once there is somebody
  // to show.
  if (count === 0) return null;
  return (
    <LinkButton
      label={t(
        {
          one: "1 other person has requested time off during this time.",
          other: "%{count} other people have requested time off during this time.",
        },
        { count },
      )}
      onPress={() => pushRight(SCHEDULING_ROUTES.MANAGE_RELATED_TIMEOFFS, { state: { allScheduleEvents } })}
    />
  );
};
