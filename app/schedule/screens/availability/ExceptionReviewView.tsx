/*
 * Shows the finished exception, lets people set its last day and locations, and sends it. What is
 * sent depends on the flow: a new exception is created, one that is not in force is updated in
 * place, and one in force is replaced by a new exception before the old one is ended.
 * `useSubmission` runs the write, and the id of a replacement is kept in a ref and in the flow
 * state, so that it survives failed tries and trips back to earlier steps.
 */
import { useRef, useState } from "react";
import { graphql } from "react-relay";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { fromSeconds, nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import type { Commit } from "../../../graphql/client";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { determineReplacementStartTimestamp } from "../../availability/startDates";
import { buildExceptionScheduleAvailabilitiesToCreate } from "../../availability/writeAvailability";
import { AvailabilitySummaryCard } from "../../components/availability/AvailabilitySummaryCard";
import { LocationSelector } from "../../components/LocationSelector";
import { RepetitionIntervalType } from "../../enums";
import { getStartOfDayTimestamp } from "../../model/dates";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { ExceptionReviewView_CreateScheduleAvailabilityExceptionMutation } from "./__generated__/ExceptionReviewView_CreateScheduleAvailabilityExceptionMutation.graphql";
import type { ExceptionReviewView_UpdateScheduleAvailabilityExceptionMutation } from "./__generated__/ExceptionReviewView_UpdateScheduleAvailabilityExceptionMutation.graphql";
import { DatePickerDrawer } from "./DatePickerDrawer";
import { DateSection } from "./DateSection";
import { FlowStep } from "./FlowStep";
import { Hint } from "./Hint";
import { ReviewStep } from "./ReviewStep";
import { Section } from "./Section";
import { useLocationChoice } from "./useLocationChoice";
import { useSubmission } from "./useSubmission";

const createMutation = graphql`
  mutation ExceptionReviewView_CreateScheduleAvailabilityExceptionMutation(
    $input: CreateScheduleAvailabilityExceptionInput!
  ) {
    createScheduleAvailabilityException(input: $input) {
      scheduleAvailabilityException {
        id
      }
    }
  }
`;
const updateMutation = graphql`
  mutation ExceptionReviewView_UpdateScheduleAvailabilityExceptionMutation(
    $input: UpdateScheduleAvailabilityExceptionInput!
  ) {
    updateScheduleAvailabilityException(input: $input) {
      scheduleAvailabilityException {
        id
      }
      scheduleAvailabilityExceptions {
        id
      }
      clientMutationId
    }
  }
`;

/**
 * Callers pass the fields of the input directly, without an `input` wrapper, so the type is taken
 * from inside the mutation's variables.
 */
type Update = ExceptionReviewView_UpdateScheduleAvailabilityExceptionMutation["variables"]["input"];
const update = (commit: Commit, variables: Update, seenTimes?: AvailabilityFlowState["seenTimes"]) =>
  commit<ExceptionReviewView_UpdateScheduleAvailabilityExceptionMutation>({
    mutation: updateMutation,
    variables,
    seen: { seenTimes },
    online: true,
  });

/**
 * Length of an exception for which no last day has been chosen. A start on 1 March gives 26 April,
 * which is 56 days later.
 */
const USUAL_WEEKS = 8;

/** The last step of an exception: its last day, and all of it once more before it is sent. */
const ExceptionReviewView = () => <FlowStep>{(flow) => <ExceptionReview flow={flow} />}</FlowStep>;

const ExceptionReview = ({ flow }: { readonly flow: AvailabilityFlowState }) => {
  const { allowPreferred = false, dayStartHour, exceptionWeekFrequency = 2, weekAvailability = [] } = flow;
  const { availabilityId, isEditFlow = false, proxyModeForPersonId } = flow;
  // True just for edits of an exception in force. It decides on the start date, the kind of write,
  // the way back and the hint, so these stay in step with each other.
  const isReplaced = isEditFlow && flow.isCurrentException === true;
  const { startTimestamp: chosenStart = getStartOfDayTimestamp() } = flow;
  // A replacement gets a computed start, from the old start and both the former and the new week
  // frequency. Otherwise the chosen day counts, or the start of the day when the flow has none.
  const startTimestamp = isReplaced
    ? determineReplacementStartTimestamp(chosenStart, flow.formerWeekFrequency, exceptionWeekFrequency)
    : chosenStart;
  // Stays undefined until somebody picks a day, so the default end below moves along when the
  // start changes.
  const [chosenEnd, setChosenEnd] = useState(flow.endTimestamp);
  const endTimestamp = chosenEnd ?? fromSeconds(startTimestamp).add(USUAL_WEEKS, "week").unix();
  const [isDrawerOpen, setIsDrawerOpen] = useState(false);
  // A ref, because the write has to read and set the id within one run without waiting for a
  // render. Say the first try creates the new exception but fails to end the old one: the second
  // try finds the id, updates that new exception with the current choices and then tries to end
  // the old one again. If the creation itself fails, the ref stays undefined and the next try
  // creates.
  const replacementId = useRef(flow.replacementId);
  const { pushLeft } = useAnimatedRouter();
  // A proxied person in the flow means that somebody acts for another person. The exception is
  // then sent as already approved, and a creation also names whom it is for.
  const isManager = proxyModeForPersonId !== undefined;
  const locations = useLocationChoice(flow);

  const onSubmitExceptionButtonPress = async (
    commit: Commit,
    seenTimes: AvailabilityFlowState["seenTimes"],
  ) => {
    // Shared by creation and update, so an update sends the full set of fields and not just those
    // that changed. Outside proxy mode the spread of `false` adds nothing, and `isApproved` is
    // left out altogether.
    const common = {
      ...(isManager && { isApproved: true }),
      ...locations.input,
      endTimestamp,
      intervalAmount: exceptionWeekFrequency,
      intervalType: RepetitionIntervalType.Week,
      scheduleAvailabilities: buildExceptionScheduleAvailabilitiesToCreate({
        dayStartHour,
        exceptionWeekFrequency,
        weekAvailability,
      }),
      startTimestamp,
    };
    const create = async () => {
      const { payload } = await commit<ExceptionReviewView_CreateScheduleAvailabilityExceptionMutation>({
        mutation: createMutation,
        variables: {
          ...common,
          ...(isManager && { personId: proxyModeForPersonId }),
        },
        seen: isReplaced ? { replacedId: availabilityId, seenTimes } : undefined,
        online: true,
      });
      return payload.scheduleAvailabilityException?.id;
    };
    // An edit without an id has nothing to update, so it is created like a new exception.
    if (!isEditFlow || availabilityId === undefined) return create();
    if (!isReplaced) return update(commit, { ...common, id: availabilityId }, seenTimes);
    // If the old exception could not be ended, the next try must not make a second new one.
    if (replacementId.current === undefined) replacementId.current = await create();
    else await update(commit, { ...common, id: replacementId.current });
    // Runs last on purpose. If writing the new exception throws, this line is not reached and the
    // old exception keeps its end. Only `endTimestamp` is sent here, as the new values belong to
    // the replacement.
    return update(commit, { id: availabilityId, endTimestamp: nowInSeconds() });
  };
  const submission = useSubmission({
    flow,
    event: "AVAILABILITY_EXCEPTION_NOT_SUBMITTED",
    done: isManager ? t("Availability updated.") : t("Availability submitted. A manager will look at it."),
    write: onSubmitExceptionButtonPress,
  });
  // The last day can fall before the first when somebody picks it and then goes back to move the
  // start. With an end on 1 May and a new start on 10 May nothing is sent and the message appears.
  // Equal timestamps pass.
  const checkAndSubmit = () =>
    endTimestamp < startTimestamp
      ? SnackbarManager.show(t("The last day is before the first one."))
      : submission.submit();
  // Returns a press handler, so the ref is read when somebody leaves and not when the step
  // renders; a replacement created in between is thus carried along. It passes `chosenEnd` and not
  // `endTimestamp`, since storing the default would freeze it as if it had been picked.
  const leadBack = (path: string) => () =>
    pushLeft(path, {
      state: {
        ...flow,
        endTimestamp: chosenEnd,
        replacementId: replacementId.current,
        seenTimes: submission.seenTimes,
      },
    });
  const editTimes = leadBack(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_TIMES);
  // Not offered for a replacement, whose start is computed: the back button then leads to the
  // times, just as the times step skipped the start date on the way here.
  const editStart = leadBack(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_START_DATE);
  return (
    <ReviewStep
      flow={flow}
      submission={submission}
      title={t("Review exception")}
      onBack={isReplaced ? editTimes : editStart}
      isReady={!locations.isLoading}
      onButtonPress={checkAndSubmit}
    >
      {isReplaced && !isManager && (
        <Hint text={t("Your approved exception ends when you submit this, whatever the manager decides.")} />
      )}
      <LocationSelector title={t("Locations")} {...locations.selector} />
      <DateSection
        title={t("Starts on")}
        timestamp={startTimestamp}
        onEdit={isReplaced ? undefined : editStart}
      />
      <DateSection title={t("Ends on")} timestamp={endTimestamp} onEdit={() => setIsDrawerOpen(true)} />
      <Section title={t("Availability exceptions")} onEdit={editTimes}>
        <AvailabilitySummaryCard
          status={null}
          startTimestamp={startTimestamp}
          allowPreferred={allowPreferred}
          dayStartHour={dayStartHour}
          exceptions={[{ exceptionWeekFrequency, weekAvailability }]}
        />
      </Section>
      <DatePickerDrawer
        title={t("Last day")}
        dateMoment={fromSeconds(endTimestamp)}
        isOpen={isDrawerOpen}
        maxStartDate={fromSeconds(startTimestamp)}
        maxEndDate={fromSeconds(startTimestamp).add(1, "year")}
        onClose={() => setIsDrawerOpen(false)}
        setDateMoment={(day) => setChosenEnd(day.unix())}
      />
    </ReviewStep>
  );
};

export default ExceptionReviewView;
