/*
 * Shows one request for time off and lets a manager approve or deny it. The id in the route
 * selects the request, and `RequestFrame` hands it to a function that draws `Details` in a scroll
 * view with the buttons beneath. Two parts of `Details`, for overlapping requests and for the
 * person's earlier time off, run queries of their own, so they can appear later than the rest.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Heading } from "../../../components";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { useParams } from "../../../router";
import { DecisionButtons } from "../../components/DecisionButtons";
import { PersonCard } from "../../components/PersonCard";
import { ReasonDisplay } from "../../components/ReasonDisplay";
import { RequestFrame } from "../../components/RequestFrame";
import { RequestLocations } from "../../components/RequestLocations";
import { StatusCard } from "../../components/StatusCard";
import { StillScheduled } from "../../components/StillScheduled";
import { ScheduleEventRequestStatusType as Status } from "../../enums";
import { getSeenTimes } from "../../model/seenTimes";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { RequestTimeframeInputSection } from "../timeOff/RequestTimeframeInputSection";
import type {
  ManageTimeOffView_online_Query,
  ManageTimeOffView_online_Query$data,
} from "./__generated__/ManageTimeOffView_online_Query.graphql";
import { OverlappingTimeOffRequests } from "./OverlappingTimeOffRequests";
import { TimeOffRequestsSummary } from "./TimeOffRequestsSummary";

/**
 * With `mask: false` the fields of the fragments can be read straight from the result and are part
 * of its generated type. `Details` relies on this when it reads the times, the status and the
 * person from the request.
 */
const query = graphql`
  query ManageTimeOffView_online_Query($id: ID!) {
    scheduleAvailability(id: $id) {
      ...timeOffFields_request @relay(mask: false)
      person {
        ...availabilityFields_requester @relay(mask: false)
      }
    }
  }
`;
/**
 * Approving and denying select the same fragment, so a field added to it comes back from both
 * decisions.
 */
const approveTimeOffMutation = graphql`
  mutation ManageTimeOffView_ApproveTimeOffMutation($input: ApproveAvailabilityRequestInput!) {
    approveAvailabilityRequest(input: $input) {
      scheduleAvailability {
        ...timeOffFields_decision @relay(mask: false)
      }
    }
  }
`;
const denyTimeOffMutation = graphql`
  mutation ManageTimeOffView_DenyTimeOffMutation($input: DenyScheduleAvailabilityRequestInput!) {
    denyScheduleAvailabilityRequest(input: $input) {
      scheduleAvailability {
        ...timeOffFields_decision @relay(mask: false)
      }
    }
  }
`;

/**
 * Without null, because the function given to `RequestFrame` receives a request that is there.
 */
type Request = NonNullable<ManageTimeOffView_online_Query$data["scheduleAvailability"]>;

/** A request for time off, with what a manager needs to decide on it. */
const ManageTimeOffView = () => {
  const { id = "" } = useParams<"id">();
  const { goBackLeft } = useAnimatedRouter();
  const result = useQuery<ManageTimeOffView_online_Query>(query, { id });
  const title = t("Time off request");
  // The buttons stand outside the scroll view, so they stay in place while the details move. Each
  // is hidden only when its decision already holds: an approved request can still be denied, a
  // denied one approved, and a pending one offers both. The seen times and location ids are taken
  // from the same request that is drawn, so they match what the manager has in view when deciding.
  return (
    <RequestFrame
      title={title}
      onLeftIconPress={goBackLeft}
      query={result}
      data={result.data?.scheduleAvailability}
    >
      {(request, scrollProps) => (
        <View style={styles.fill}>
          <ScrollView {...scrollProps}>
            <ScheduleContentWrapper>
              <Heading variant="h4">{title}</Heading>
              <Details request={request} />
            </ScheduleContentWrapper>
          </ScrollView>
          <DecisionButtons
            request={{
              ...request,
              seenTimes: getSeenTimes(request),
              seenLocationIds: request.locations?.map((location) => location.id),
            }}
            asker={request.person}
            showApproveButton={request.status !== Status.APPROVED}
            showDenyButton={request.status !== Status.DENIED}
            approveMutation={approveTimeOffMutation}
            denyMutation={denyTimeOffMutation}
            event="TIME_OFF"
          />
        </View>
      )}
    </RequestFrame>
  );
};
export default ManageTimeOffView;

/**
 * Used above its declaration, which works because the screen reads it only when drawn, after the
 * whole module has run.
 */
const Details = ({ request }: { readonly request: Request }) => {
  // The person can be missing. The parts that need an id are then left out, while the status, the
  // locations, the times and the reason are still shown.
  const { person, startTimestamp, endTimestamp, reason, status } = request;
  // Both ends are needed to look for shifts and for overlapping requests, so with one missing
  // neither part is drawn. The check is against null and undefined only, as 0 is a valid
  // timestamp.
  const isSpan = startTimestamp != null && endTimestamp != null;
  return (
    <>
      <PersonCard person={person} />
      <StatusCard
        status={status}
        approverName={request.approver?.firstName}
        approvedReason={request.approverReason}
        timeOfDecision={request.approvedTimestamp}
      />
      {/* In view beside the buttons, also on a phone. */}
      {person && isSpan && (
        <StillScheduled
          personId={person.id}
          startTimestamp={startTimestamp}
          endTimestamp={endTimestamp}
          locationIds={(request.locations ?? []).map(({ id }) => id)}
        />
      )}
      <RequestLocations locations={request.locations} />
      <RequestTimeframeInputSection start={startTimestamp ?? null} end={endTimestamp ?? null} />
      {person && isSpan && (
        <OverlappingTimeOffRequests
          personId={person.id}
          startTimestamp={startTimestamp}
          endTimestamp={endTimestamp}
        />
      )}
      {!!reason && <ReasonDisplay submitterName={person?.firstName ?? ""} submitterReason={reason} />}
      {person && <TimeOffRequestsSummary personId={person.id} />}
    </>
  );
};

/**
 * The column may become smaller than its content, so that the scroll view gives way and the
 * buttons keep their room.
 */
const styles = StyleSheet.create({ fill: { flex: 1, minHeight: 0 } });
