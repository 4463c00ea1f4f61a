import { type ComponentProps, type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import type { GraphQLTaggedNode, MutationParameters } from "relay-runtime";
import { Heading } from "../../../components";
import { t } from "../../../core/translator";
import { type Commit, type Query, QueryState, useSave } from "../../../graphql/client";
import type { AvailabilityGroupItem } from "../../availability/records";
import { ApproveDenyButtonGroup } from "../../components/ApproveDenyButtonGroup";
import { DenialDialog } from "../../components/DenialDialog";
import { FadingAppBarView } from "../../components/FadingAppBarView";
import { FirstAvailabilityWarningDialog } from "../../components/FirstAvailabilityWarningDialog";
import { PersonCard } from "../../components/PersonCard";
import { StatusCard } from "../../components/StatusCard";
import { ScheduleEventRequestStatusType } from "../../enums";
import { useAnimatedRouter } from "../../router";
import { useSchedulingReview } from "../../useSchedulingReview";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { DateSection } from "./DateSection";

interface DecisionMutation extends MutationParameters {
  readonly variables: {
    readonly input: {
      readonly id: string;
      readonly reason?: string | null;
      readonly approvedTimestamp?: number | null;
    };
  };
}

const SERVER_ERROR = "Server error";

/** What the server has said, such as that somebody else was first, or that it has said nothing. */
const getFailure =
  (unknown: string) =>
  ({ message }: Error): string =>
    message === t(SERVER_ERROR) ? unknown : message;

/** Approves or denies, and leaves the request when that has worked. */
const useDecision = (id: string, readAgain: () => void) => {
  const { goBackLeft } = useAnimatedRouter();
  const requestReview = useSchedulingReview();
  const decide = async (
    commit: Commit,
    mutation: GraphQLTaggedNode,
    /** Of the decision that the manager has seen. The server doesn't let them replace another one. */
    approvedTimestamp: number | null,
    reason?: string,
  ) => {
    try {
      await commit<DecisionMutation>({
        mutation,
        online: true,
        variables: { id, reason, approvedTimestamp },
      });
    } catch (error) {
      readAgain();
      throw error;
    }
    goBackLeft();
    void requestReview();
  };
  return decide;
};

export interface AvailabilityRequest {
  readonly request: AvailabilityGroupItem;
  readonly person: NonNullable<ComponentProps<typeof PersonCard>["person"]> & { readonly id: string };
  readonly card: ReactNode;
}

interface Props extends DecisionProps {
  readonly query: Query<unknown>;
  readonly found: AvailabilityRequest | null | undefined;
}

/** What somebody has asked for, with all that a manager needs to decide. */
export const ManageAvailabilityComponent = ({ query, found, ...decision }: Props) => {
  const { goBackLeft } = useAnimatedRouter();
  const title = t("Availability request");
  return (
    <View style={styles.fill}>
      <FadingAppBarView
        title={title}
        onLeftIconPress={goBackLeft}
        render={({ scrollProps }) => (
          <QueryState query={query} data={found} empty={t("This request is gone.")}>
            {({ request, person, card }) => (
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
                    <DateSection title={t("Starts on")} targetTimestamp={request.startTimestamp} />
                    {request.endTimestamp !== null && (
                      <DateSection title={t("Ends on")} targetTimestamp={request.endTimestamp} />
                    )}
                    {card}
                  </ScheduleContentWrapper>
                </ScrollView>
                <Decision {...decision} request={request} person={person} readAgain={query.retry} />
              </>
            )}
          </QueryState>
        )}
      />
    </View>
  );
};

const { APPROVED, DENIED } = ScheduleEventRequestStatusType;
const isDecided = ({ status }: AvailabilityGroupItem): boolean => status === APPROVED || status === DENIED;

interface DecisionProps {
  readonly approveMutation: GraphQLTaggedNode;
  readonly denyMutation: GraphQLTaggedNode;
  /** Whether an approval takes away what the person has entered in the older application. Undefined until that is known. */
  readonly isKevraLiteInUse: boolean | undefined;
}

const Decision = ({
  request: { id, status, approvedTimestamp },
  person,
  approveMutation,
  denyMutation,
  isKevraLiteInUse,
  readAgain,
}: DecisionProps & Omit<AvailabilityRequest, "card"> & { readonly readAgain: () => void }) => {
  const [openDialog, setOpenDialog] = useState<"denial" | "firstAvailability" | null>(null);
  const closeDialog = () => setOpenDialog(null);
  const decide = useDecision(id, readAgain);
  const approval = useSave((commit, known: number | null) => decide(commit, approveMutation, known), {
    isTap: true,
    event: "AVAILABILITY_NOT_APPROVED",
    text: getFailure(t("Server error. Cannot approve at this time.")),
  });
  const denial = useSave(
    (commit, known: number | null, reason?: string) => decide(commit, denyMutation, known, reason),
    {
      isTap: true,
      event: "AVAILABILITY_NOT_DENIED",
      text: getFailure(t("Server error. Cannot deny at this time.")),
    },
  );
  const submitApprove = () => {
    closeDialog();
    void approval.save(approvedTimestamp);
  };
  const submitDenial = (reason: string | undefined) => {
    closeDialog();
    void denial.save(approvedTimestamp, reason);
  };
  return (
    <>
      <ApproveDenyButtonGroup
        isGroupVisible={isKevraLiteInUse !== undefined}
        showApproveButton={status !== APPROVED}
        showDenyButton={status !== DENIED}
        isLoadingApprove={approval.isSaving}
        isLoadingDeny={denial.isSaving}
        onApprove={isKevraLiteInUse ? () => setOpenDialog("firstAvailability") : submitApprove}
        onDeny={() => setOpenDialog("denial")}
      />
      <DenialDialog open={openDialog === "denial"} onClose={closeDialog} onSubmit={submitDenial} />
      <FirstAvailabilityWarningDialog
        open={openDialog === "firstAvailability"}
        person={person}
        onClose={closeDialog}
        onSubmit={submitApprove}
      />
    </>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
