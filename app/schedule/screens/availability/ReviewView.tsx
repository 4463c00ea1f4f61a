/*
 * Shows the whole new or edited week with its locations and start day, and sends it as a create or
 * an update. Everything shown comes from the flow state that the earlier steps filled; the pencils
 * lead back to those steps with that state. `useSubmission` runs the `write` given to it and keeps
 * track of saving and refusals, which `ReviewStep` displays. Between the button and the submission
 * there may be a warning dialog, which then has to be confirmed first.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { useEmployees } from "../../../people/EmployeesContext";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { buildAvailabilityGroupToCreateOrUpdate } from "../../availability/writeAvailability";
import { AvailabilitySummaryCard } from "../../components/availability/AvailabilitySummaryCard";
import { FirstAvailabilityWarningDialog } from "../../components/FirstAvailabilityWarningDialog";
import { LocationSelector } from "../../components/LocationSelector";
import { useIsKevraLiteInUse } from "../../components/useIsKevraLiteInUse";
import { getStartOfDayTimestamp } from "../../model/dates";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { ReviewView_createScheduleAvailabilityGroup_Mutation } from "./__generated__/ReviewView_createScheduleAvailabilityGroup_Mutation.graphql";
import type { ReviewView_updateScheduleAvailabilityGroup_Mutation } from "./__generated__/ReviewView_updateScheduleAvailabilityGroup_Mutation.graphql";
import { DateSection } from "./DateSection";
import { FlowStep } from "./FlowStep";
import { ReviewStep } from "./ReviewStep";
import { Section } from "./Section";
import { useLocationChoice } from "./useLocationChoice";
import { useSubmission } from "./useSubmission";

/**
 * Used if the built input has no id. It returns the full group fields, as the update does, so the
 * result can be used like a loaded group.
 */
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

/** The last step of a new week: all of it once more before it is sent. */
const ReviewView = () => <FlowStep>{(flow) => <Review flow={flow} />}</FlowStep>;

const Review = ({ flow }: { readonly flow: AvailabilityFlowState }) => {
  // The flow comes from router state, where each of these may be absent. Without a week the list
  // is empty, and without a start the day in progress is taken.
  const { allowPreferred = false, dayStartHour, isEditFlow = false, weekAvailability = [] } = flow;
  // Taken from the flow, not from the present rights: somebody who may no longer act for the other person is refused by
  // the server, and doesn't change their own hours by mistake.
  const { proxyModeForPersonId, startTimestamp = getStartOfDayTimestamp() } = flow;
  const { pushLeft } = useAnimatedRouter();
  const personId = useSelector(selectAuthedPersonId);
  // Says whether somebody acts for another person, not whether they have the role of a manager. It
  // picks the message shown after sending and is handed to the warning dialog.
  const isManager = proxyModeForPersonId !== undefined;
  const locations = useLocationChoice(flow);

  const submission = useSubmission({
    flow,
    event: "AVAILABILITY_NOT_SUBMITTED",
    done: isManager ? t("Availability updated.") : t("Availability submitted. A manager will look at it."),
    async write(commit, seenTimes) {
      // Decides by way of `input.id` which of the two mutations follows, so the choice between
      // them isn't made from `isEditFlow` directly.
      const input = buildAvailabilityGroupToCreateOrUpdate({
        allowPreferred,
        dayStartHour,
        isEditFlow,
        proxyModeForPersonId,
        scheduleAvailabilityGroupId: flow.availabilityId,
        startTimestamp,
        weekAvailability,
      });
      // Locations are sent only with a new group. The update instead carries `seenTimes`, the
      // state of the record that the person has seen, since only an existing record can have been
      // changed by others meanwhile. Its `id` is named again after the spread, where the check has
      // ruled out undefined.
      if (input.id === undefined)
        await commit<ReviewView_createScheduleAvailabilityGroup_Mutation>({
          mutation: createMutation,
          variables: { ...input, ...locations.input },
          online: true,
        });
      else
        await commit<ReviewView_updateScheduleAvailabilityGroup_Mutation>({
          mutation: updateMutation,
          variables: { ...input, id: input.id },
          seen: { seenTimes },
          online: true,
        });
    },
  });
  // Asks about the person whose hours these are, not about whoever is signed in. It is undefined
  // until the answer is known.
  const isKevraLiteInUse = useIsKevraLiteInUse(proxyModeForPersonId ?? personId);
  const [isWarningOpen, setIsWarningOpen] = useState(false);
  // Stays undefined for one's own hours, and also while the employees haven't loaded.
  const person = useEmployees()?.find(({ id }) => id === proxyModeForPersonId);
  const { submit, seenTimes } = submission;
  // Makes a handler for each step that can be returned to. `seenTimes` goes along because this
  // screen's own state is lost on leaving it, and a later update must still say which version was
  // seen.
  const leadBack = (path: string) => () => pushLeft(path, { state: { ...flow, seenTimes } });
  const editTimes = leadBack(SCHEDULING_ROUTES.AVAILABILITY_TIMES);
  // `isReady` has to wait for `isKevraLiteInUse`: while that is undefined, the choice in
  // `onButtonPress` would fall to `submit` and skip the warning. The card gets `null` as its
  // status because the week hasn't been sent yet.
  return (
    <ReviewStep
      flow={flow}
      submission={submission}
      title={t("Review availability")}
      onBack={editTimes}
      isReady={isKevraLiteInUse !== undefined && !locations.isLoading}
      onButtonPress={isKevraLiteInUse ? () => setIsWarningOpen(true) : submit}
    >
      <LocationSelector title={t("Locations")} {...locations.selector} />
      <DateSection
        title={t("Starts on")}
        timestamp={startTimestamp}
        onEdit={leadBack(SCHEDULING_ROUTES.AVAILABILITY_START_DATE)}
      />
      <Section title={t("Weekly availability")} onEdit={editTimes}>
        <AvailabilitySummaryCard
          status={null}
          startTimestamp={startTimestamp}
          allowPreferred={allowPreferred}
          dayStartHour={dayStartHour}
          weekAvailability={weekAvailability}
        />
      </Section>
      <FirstAvailabilityWarningDialog
        open={isWarningOpen}
        person={person}
        isManager={isManager}
        onClose={() => setIsWarningOpen(false)}
        onSubmit={() => {
          // Closes the dialog before sending, because a refused submission stays on this step and
          // shows the newer hours, which an open dialog would cover.
          setIsWarningOpen(false);
          submit();
        }}
      />
    </ReviewStep>
  );
};

export default ReviewView;
