/*
 * Lets a manager choose who gets a shift, or mark people for denial, and lists the requests that
 * are already decided. The outer view loads the shift by the id in its route and hands it to
 * Pickups once RequestFrame has data. There useRequests sorts the requests into groups, and
 * usePickupDecision holds the choice and the marks for the pending ones. Candidates change that
 * state by request id, and the button group and the denial dialog act on it.
 */
import { useState } from "react";
import { ScrollView, type ScrollViewProps, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Heading, Text } from "../../../components";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { useParams } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { ApproveDenyButtonGroup } from "../../components/ApproveDenyButtonGroup";
import { DenialDialog } from "../../components/DenialDialog";
import { ReasonDisplay } from "../../components/ReasonDisplay";
import { RequestFrame } from "../../components/RequestFrame";
import { RequestPersonDetailsCard } from "../../components/RequestPersonDetailsCard";
import { getSeenTimes } from "../../model/seenTimes";
import { rawToFormattedShift } from "../../model/shifts";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import type {
  ManagePickupView_online_Query,
  ManagePickupView_online_Query$data,
} from "./__generated__/ManagePickupView_online_Query.graphql";
import { PickupCandidate } from "./PickupCandidate";
import {
  determineWhoToAssignBadge,
  findOutcome,
  getCorrectBadgeForCard,
  groupPickupRequestsByStatus,
} from "./pickupRequests";
import { RequestOutcome } from "./RequestOutcome";
import { ShiftOwner } from "./ShiftOwner";
import { usePickupDecision } from "./usePickupDecision";
import { useShowSchedule } from "./useShowSchedule";

const query = graphql`
  query ManagePickupView_online_Query($parentId: ID!, $mode: ModeInput!, $settingsFilter: SettingsFilter!) {
    scheduleShift(parentId: $parentId) {
      ...shift_times @relay(mask: false)
      pickUpRequests {
        id
        status
        requestedReason
        originalShiftOwner {
          id
          firstName
        }
        requestedShiftOwner {
          ...shift_contact @relay(mask: false)
        }
        currentHours
        projectedHours
        laborCostChange
        createTimestamp
        approver {
          id
          firstName
        }
        approverReason
        approvedTimestamp
      }
    }
    settings(mode: $mode, filter: $settingsFilter) {
      maxScheduleHours
    }
  }
`;

/** A shift that was given away or is open, and the people who want it, for a manager to choose from. */
const ManagePickupView = () => {
  const { id = "" } = useParams<"id">();
  const { goBackLeft } = useAnimatedRouter();
  // Only the shift id is given here. The mode and settingsFilter that the query also requires are
  // left to useQuery.
  const result = useQuery<ManagePickupView_online_Query>(query, { parentId: id });
  return (
    <RequestFrame
      title={t("Pickup Request")}
      leftIcon="close"
      leftIconAccessibilityLabel={t("Close request details view")}
      onLeftIconPress={goBackLeft}
      query={result}
      data={result.data?.scheduleShift}
      goneText={t("This shift is not there any more.")}
    >
      {(shift, scrollProps) => (
        <Pickups
          shift={shift}
          maxWeeklyHours={result.data?.settings?.maxScheduleHours}
          scrollProps={scrollProps}
        />
      )}
    </RequestFrame>
  );
};
export default ManagePickupView;

/**
 * Both types come from the generated query data, so a field that is dropped from the query also
 * disappears here and the compiler points to its uses.
 */
type Shift = NonNullable<ManagePickupView_online_Query$data["scheduleShift"]>;
type PickupRequest = NonNullable<Shift["pickUpRequests"]>[number];

/**
 * The requests for this release of the shift. Once somebody has got the shift, those for its last release count, since
 * a manager comes to see how that ended.
 */
const useRequests = ({ person, pickUpRequests }: Shift) => {
  const { location } = useAnimatedRouter();
  // A trade that is named in the address takes precedence over the one worked out below.
  const named = new URLSearchParams(location.search).get("scheduleShiftTradeId");
  const all = pickUpRequests ?? [];
  // True if some request was made while the present owner was giving the shift away. For an open
  // shift without an owner both sides are undefined, so requests without an original owner match
  // too.
  const hasRelease = all.some(({ originalShiftOwner }) => originalShiftOwner?.id === person?.id);
  // Example: Ben gives a shift away and Ana asks for it. While Ben owns it, his id matches and no
  // trade id is passed. Once Ana owns it, no request names her as the original owner, so the id
  // from findOutcome selects the release that has ended. With no requests at all the id is null.
  return groupPickupRequestsByStatus({
    pickupRequests: all,
    personId: person?.id,
    scheduleShiftTradeId: named ?? (hasRelease ? null : (findOutcome(all)?.id ?? null)),
  });
};

interface Props {
  readonly shift: Shift;
  /**
   * Missing when the settings have no such limit. It is passed on to the cards as it is.
   */
  readonly maxWeeklyHours: number | null | undefined;
  readonly scrollProps: Pick<ScrollViewProps, "onScroll" | "scrollEventThrottle">;
}

const Pickups = ({ shift, maxWeeklyHours, scrollProps }: Props) => {
  const ownPersonId = useSelector(selectAuthedPersonId);
  const showSchedule = useShowSchedule();
  // The pending group feeds the choice, the marks and the badges. The approved and denied groups
  // are only shown, and selectedRequest puts its outcome at the top.
  const { selectedRequest, pendingPickupRequests, approvedPickupRequests, deniedPickupRequests } =
    useRequests(shift);
  const seenTimes = getSeenTimes(shift);
  const decision = usePickupDecision(pendingPickupRequests, seenTimes);
  // The marked ids travel together with the shift times that were shown with them. The state below
  // keeps such a pair while the dialog is open, so a refetch in the meantime does not change what
  // the reason applies to.
  const marked = { ids: decision.markedIds, seenTimes };
  /** What was on screen when the question for the reason covered it. */
  const [denied, setDenied] = useState<typeof marked | null>(null);
  // Worked out once over all pending requests, after which each card looks up its own badges by
  // request id.
  const badges = determineWhoToAssignBadge(pendingPickupRequests);
  const decided = [...approvedPickupRequests, ...deniedPickupRequests];
  // The first request in the order pending, approved, denied. The reason for giving the shift away
  // is read from it, and with no requests it is undefined and the reason is left out.
  const [anyRequest] = [...pendingPickupRequests, ...decided];

  // Shared by pending and decided cards. The request is spread first, then its requestedShiftOwner
  // is passed as person, the name under which the card expects it.
  const getCard = (request: PickupRequest) => {
    const { requestedShiftOwner: person } = request;
    // Without a person the press does nothing.
    return { ...request, person, maxWeeklyHours, onSeeSchedulePress: () => person && showSchedule(person) };
  };
  // The approve button depends on the chosen request and the deny button on the marks, each by
  // itself, while the group shows if either is there. Approving submits at once, whereas denying
  // first opens the dialog by storing the current marks.
  return (
    <View style={styles.fill}>
      <ScrollView {...scrollProps}>
        <ScheduleContentWrapper>
          <Heading variant="h4">{t("Pickup Request")}</Heading>
          {selectedRequest && <RequestOutcome request={selectedRequest} />}
          <ShiftOwner person={shift.person} shift={rawToFormattedShift(shift, null)} />
          {!!anyRequest?.requestedReason && (
            <ReasonDisplay
              submitterName={anyRequest.originalShiftOwner?.firstName}
              submitterReason={anyRequest.requestedReason}
            />
          )}
          {pendingPickupRequests.length > 0 ? (
            <View role="radiogroup" aria-label={t("Choose who gets the shift")} style={styles.people}>
              <Heading level={2} variant="subtitle1">
                {t("Choose who gets the shift")}
              </Heading>
              {pendingPickupRequests.map((request) => (
                <PickupCandidate
                  key={request.id}
                  {...getCard(request)}
                  badges={getCorrectBadgeForCard(request.id, badges)}
                  isChosen={decision.chosenId === request.id}
                  isMarkedForDenial={decision.markedIds.includes(request.id)}
                  isOwn={request.requestedShiftOwner?.id === ownPersonId}
                  onChoose={() => decision.choose(request.id)}
                  onDeny={() => decision.onDeny(request.id)}
                />
              ))}
            </View>
          ) : (
            <Text>{t("Nobody is waiting for a decision.")}</Text>
          )}
          {decided.length > 0 && (
            <View style={styles.people}>
              <Heading level={2} variant="subtitle1">
                {t("Already decided")}
              </Heading>
              {decided.map((request) => (
                <RequestPersonDetailsCard key={request.id} {...getCard(request)} readOnly />
              ))}
            </View>
          )}
        </ScheduleContentWrapper>
      </ScrollView>
      <ApproveDenyButtonGroup
        isGroupVisible={decision.chosenId !== null || decision.markedIds.length > 0}
        showApproveButton={decision.chosenId !== null}
        showDenyButton={decision.markedIds.length > 0}
        isLoadingApprove={decision.isApproving}
        isLoadingDeny={decision.isDenying}
        onApprove={decision.onSubmitApprove}
        onDeny={() => setDenied(marked)}
      />
      <DenialDialog
        // A reason that could not be sent goes to nobody else.
        key={decision.marksKey}
        open={denied !== null}
        onClose={() => setDenied(null)}
        onSubmit={(reason) => {
          // Closes the dialog before the request is sent. The denied that is read on the next line
          // is still the value of this render, so the stored pair is not lost.
          setDenied(null);
          // Falls back to the current marks if nothing was stored. The result goes back to the
          // dialog.
          return decision.onSubmitDeny(denied ?? marked, reason);
        }}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  // Leaves room for badges, which stand on the upper edge of a card.
  people: { gap: 24 },
});
