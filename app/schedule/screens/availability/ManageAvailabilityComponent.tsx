/*
 * Lays out an availability request for a manager and handles the decision on it. The container
 * supplies the query result, the request with its person and card, and the two mutations;
 * `RequestFrame` passes the found data to the layout. `Decision` holds the open dialog and the
 * request it is about, and sends the answer through `useDecision`.
 */
import { type ComponentProps, type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import type { GraphQLTaggedNode } from "relay-runtime";
import { Heading } from "../../../components";
import { t } from "../../../core/translator";
import type { Query } from "../../../graphql/client";
import type { AvailabilityGroupItem } from "../../availability/records";
import { ApproveDenyButtonGroup } from "../../components/ApproveDenyButtonGroup";
import { DenialDialog } from "../../components/DenialDialog";
import { FirstAvailabilityWarningDialog } from "../../components/FirstAvailabilityWarningDialog";
import { PersonCard } from "../../components/PersonCard";
import { RequestFrame } from "../../components/RequestFrame";
import { RequestLocations } from "../../components/RequestLocations";
import { StatusCard } from "../../components/StatusCard";
import { ScheduleEventRequestStatusType } from "../../enums";
import { useAnimatedRouter } from "../../router";
import { type DecidedRequest, useDecision } from "../../useDecision";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { DateSection } from "./DateSection";

export interface AvailabilityRequest {
  readonly request: AvailabilityGroupItem;
  /**
   * Whatever `PersonCard` accepts, without null and with an id, so the type follows the card when
   * its props change.
   */
  readonly person: NonNullable<ComponentProps<typeof PersonCard>["person"]> & { readonly id: string };
  /**
   * Rendered by the container, because the summary needs settings and the week to compare with,
   * which this component does not receive.
   */
  readonly card: ReactNode;
}

interface Props extends DecisionProps {
  readonly query: Query<unknown>;
  /**
   * Null or undefined when there is no request to show. The layout destructures this value, so it
   * depends on `RequestFrame` calling it only with data.
   */
  readonly found: AvailabilityRequest | null | undefined;
}

/** A request for other hours, with all that a manager needs to decide on it. */
export const ManageAvailabilityComponent = ({ query, found, ...decision }: Props) => {
  const { goBackLeft } = useAnimatedRouter();
  const title = t("Availability request");
  return (
    <View style={styles.fill}>
      <RequestFrame title={title} onLeftIconPress={goBackLeft} query={query} data={found}>
        {({ request, person, card }, scrollProps) => (
          <>
            <ScrollView {...scrollProps}>
              <ScheduleContentWrapper>
                <Heading>{title}</Heading>
                <PersonCard person={person} />
                {isDecided(request) && (
                  <StatusCard
                    status={request.status}
                    approverName={request.approver?.firstName}
                    approvedReason={request.approverReason}
                    timeOfDecision={request.approvedTimestamp}
                  />
                )}
                <RequestLocations locations={request.locations} />
                <DateSection title={t("Starts on")} timestamp={request.startTimestamp} />
                {request.endTimestamp !== null && (
                  <DateSection title={t("Ends on")} timestamp={request.endTimestamp} />
                )}
                {card}
              </ScheduleContentWrapper>
            </ScrollView>
            <Decision {...decision} request={request} person={person} />
          </>
        )}
      </RequestFrame>
    </View>
  );
};

const { APPROVED, DENIED } = ScheduleEventRequestStatusType;
/**
 * Any other status counts as undecided, and no `StatusCard` appears for it.
 */
const isDecided = ({ status }: AvailabilityGroupItem): boolean => status === APPROVED || status === DENIED;

interface DecisionProps {
  readonly approveMutation: GraphQLTaggedNode;
  readonly denyMutation: GraphQLTaggedNode;
  /**
   * Whether an approval deletes what the person has entered in the older application. Undefined until that is known.
   */
  readonly isKevraLiteInUse: boolean | undefined;
}

/**
 * Keeps the request as it was when the dialog opened. If the query delivers a newer version while
 * the dialog is open, the answer still refers to what the manager had been looking at.
 */
interface Asked {
  readonly dialog: "denial" | "firstAvailability";
  readonly about: DecidedRequest;
}

const Decision = ({
  request,
  person,
  approveMutation,
  denyMutation,
  isKevraLiteInUse,
}: DecisionProps & Omit<AvailabilityRequest, "card">) => {
  // A decision can be reversed: an approved request still offers denial, a denied one still offers
  // approval, and an undecided one offers both.
  const { status } = request;
  /** The open dialog, and what was on screen when it covered that. */
  const [asked, setAsked] = useState<Asked | null>(null);
  const closeDialog = () => setAsked(null);
  const { approve, deny, isApproving, isDenying } = useDecision({
    approveMutation,
    denyMutation,
    event: "AVAILABILITY",
  });
  // Serves the button and the warning dialog alike. Without a dialog `asked` is null and the
  // request on screen is approved. Closing first does no harm, because `asked` keeps its value in
  // this closure until the next render.
  const submitApprove = () => {
    closeDialog();
    void approve(asked?.about ?? request);
  };
  // Returns the promise of `deny` to the dialog, unlike the approval, whose promise is dropped.
  const submitDenial = (reason: string | undefined) => {
    closeDialog();
    return deny(asked?.about ?? request, reason);
  };
  // `isKevraLiteInUse` has three outcomes: undefined hides the buttons, so nobody can approve
  // before it is known whether a warning is due; true puts the warning dialog before the approval;
  // false approves at once. A denial goes through its dialog in every case, where a reason may be
  // given.
  return (
    <>
      <ApproveDenyButtonGroup
        asker={person}
        isGroupVisible={isKevraLiteInUse !== undefined}
        showApproveButton={status !== APPROVED}
        showDenyButton={status !== DENIED}
        isLoadingApprove={isApproving}
        isLoadingDeny={isDenying}
        onApprove={
          isKevraLiteInUse ? () => setAsked({ dialog: "firstAvailability", about: request }) : submitApprove
        }
        onDeny={() => setAsked({ dialog: "denial", about: request })}
      />
      <DenialDialog open={asked?.dialog === "denial"} onClose={closeDialog} onSubmit={submitDenial} />
      <FirstAvailabilityWarningDialog
        open={asked?.dialog === "firstAvailability"}
        person={person}
        onClose={closeDialog}
        onSubmit={submitApprove}
      />
    </>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
