import { useState } from "react";
import { ScrollView } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Heading } from "../../../components";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { useEmployees } from "../../../people/EmployeesContext";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { buildAvailabilityGroupToCreateOrUpdate } from "../../availability/writeAvailability";
import { AvailabilitySummaryCard } from "../../components/availability/AvailabilitySummaryCard";
import { FirstAvailabilityWarningDialog } from "../../components/FirstAvailabilityWarningDialog";
import { useIsKevraLiteInUse } from "../../components/useIsKevraLiteInUse";
import { getStartOfDayTimestamp } from "../../model/dates";
import { SCHEDULING_ROUTES } from "../../paths";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";
import { AvailabilityLayout } from "../frame/AvailabilityLayout";
import type { ReviewView_createScheduleAvailabilityGroup_Mutation } from "./__generated__/ReviewView_createScheduleAvailabilityGroup_Mutation.graphql";
import type { ReviewView_updateScheduleAvailabilityGroup_Mutation } from "./__generated__/ReviewView_updateScheduleAvailabilityGroup_Mutation.graphql";
import { DateSection } from "./DateSection";
import { FlowStep } from "./FlowStep";
import { StepFrame } from "./StepFrame";
import { useSubmission } from "./useSubmission";

const createMutation = graphql`
  mutation ReviewView_createScheduleAvailabilityGroup_Mutation(
    $input: CreateScheduleAvailabilityGroupInput!
  ) {
    createScheduleAvailabilityGroup(input: $input) {
      scheduleAvailabilityGroup {
        ...availabilityFields_group @relay(mask: false)
      }
    }
  }
`;
const updateMutation = graphql`
  mutation ReviewView_updateScheduleAvailabilityGroup_Mutation(
    $input: UpdateScheduleAvailabilityGroupInput!
  ) {
    updateScheduleAvailabilityGroup(input: $input) {
      scheduleAvailabilityGroup {
        ...availabilityFields_group @relay(mask: false)
      }
    }
  }
`;

/** The new week once more, before it is sent. */
const ReviewView = () => <FlowStep>{(flow) => <Review flow={flow} />}</FlowStep>;

const Review = ({ flow }: { readonly flow: AvailabilityFlowState }) => {
  const { allowPreferred = false, dayStartHour, isEditFlow = false, weekAvailability = [] } = flow;
  const { startTimestamp = getStartOfDayTimestamp() } = flow;
  const { pushLeft } = useAnimatedRouter();
  const personId = useSelector(selectAuthedPersonId);
  const proxyModeForPersonId = useProxyPersonId();
  const isManager = proxyModeForPersonId !== undefined;
  useUnsaved(flow.isChanged === true);

  const { submit, isSaving } = useSubmission({
    event: "AVAILABILITY_NOT_SUBMITTED",
    done: isManager ? t("Availability updated.") : t("Availability submitted. A manager will look at it."),
    async write(commit) {
      const input = buildAvailabilityGroupToCreateOrUpdate({
        allowPreferred,
        dayStartHour,
        isEditFlow,
        proxyModeForPersonId,
        scheduleAvailabilityGroupId: flow.availabilityId,
        startTimestamp,
        weekAvailability,
      });
      if (input.id === undefined)
        await commit<ReviewView_createScheduleAvailabilityGroup_Mutation>({
          mutation: createMutation,
          variables: input,
          online: true,
        });
      else
        await commit<ReviewView_updateScheduleAvailabilityGroup_Mutation>({
          mutation: updateMutation,
          variables: { ...input, id: input.id },
          online: true,
        });
    },
  });
  const isKevraLiteInUse = useIsKevraLiteInUse(proxyModeForPersonId ?? personId);
  const [isWarningOpen, setIsWarningOpen] = useState(false);
  const person = useEmployees()?.find(({ id }) => id === proxyModeForPersonId);
  const editTimes = () => pushLeft(SCHEDULING_ROUTES.AVAILABILITY_TIMES, { state: flow });
  return (
    <StepFrame
      title={t("Review availability")}
      onBack={editTimes}
      buttonLabel={t("Submit")}
      isReady={isKevraLiteInUse !== undefined}
      isBusy={isSaving}
      onButtonPress={isKevraLiteInUse ? () => setIsWarningOpen(true) : submit}
    >
      <ScrollView>
        <AvailabilityLayout>
          <DateSection
            title={t("Starts on")}
            targetTimestamp={startTimestamp}
            onPress={() => pushLeft(SCHEDULING_ROUTES.AVAILABILITY_START_DATE, { state: flow })}
          />
          <Heading level={2} variant="h6">
            {t("Weekly availability")}
          </Heading>
          <AvailabilitySummaryCard
            status={null}
            startTimestamp={startTimestamp}
            allowPreferred={allowPreferred}
            dayStartHour={dayStartHour}
            weekAvailability={weekAvailability}
            onPress={editTimes}
          />
        </AvailabilityLayout>
      </ScrollView>
      <FirstAvailabilityWarningDialog
        open={isWarningOpen}
        person={person}
        isManager={isManager}
        onClose={() => setIsWarningOpen(false)}
        onSubmit={() => {
          setIsWarningOpen(false);
          submit();
        }}
      />
    </StepFrame>
  );
};

export default ReviewView;
