/*
 * Lets people pick the weekdays of an exception and the number of weeks after which it repeats.
 * The choices start from the flow state, live in local state while the step is open, and are
 * merged back into the flow when the person goes on to the times step. Going back passes none of
 * them on: an edit returns to the exception's details, a new exception to the type step.
 */
import { useState } from "react";
import { ScrollView } from "react-native";
import { MultiSelect } from "../../../components/MultiSelect";
import { SingleSelectRadioButtons } from "../../../components/RadioButtons";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import { getWeekDayByIndex, WeekdayNumber } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { useLeaving } from "../../../router";
import { type AvailabilityFlowState, getTypeStepState } from "../../availability/flowState";
import type { WeekAvailability } from "../../availability/records";
import { exceptionWeekFrequencyToString } from "../../availability/texts";
import { setUpAllDayTimeRange } from "../../availability/timeRanges";
import {
  getExceptionDaysFromWeekAvailability,
  sortDayNumbersStartingFromMonday,
} from "../../availability/week";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { FlowStep } from "./FlowStep";
import { Section } from "./Section";
import { StepFrame } from "./StepFrame";

/**
 * Built on each call and not once for the module, so the labels are made when the step renders.
 */
const getExceptionDaysOptions = () =>
  sortDayNumbersStartingFromMonday(Object.values(WeekdayNumber)).map((value) => ({
    value,
    label: getWeekDayByIndex(value) ?? "",
  }));

/**
 * The first entry is also the default. The other steps of this flow fall back to a literal 2 when
 * the flow has no frequency, so a change of the first entry has to be made there too.
 */
const FREQUENCIES = [2, 3, 4, 5, 6] as const;
const getExceptionWeekFrequencyOptions = () =>
  FREQUENCIES.map((value) => ({ value, label: exceptionWeekFrequencyToString(value) }));

/** The step in which people choose the weekdays of an exception, and how often it applies. */
const ExceptionFrequencyView = () => <FlowStep>{(flow) => <ExceptionFrequency flow={flow} />}</FlowStep>;

const ExceptionFrequency = ({ flow }: { readonly flow: AvailabilityFlowState }) => {
  const { availabilityId, dayStartHour, proxyModeForPersonId } = flow;
  const { pushLeft, pushRight, pushUp } = useAnimatedRouter();
  // `||` also replaces a 0, so a flow with no usable frequency starts at 2 and a radio button is
  // selected from the beginning.
  const [exceptionWeekFrequency, setExceptionWeekFrequency] = useState<number>(
    flow.exceptionWeekFrequency || FREQUENCIES[0],
  );
  const [weekAvailability, setWeekAvailability] = useState<WeekAvailability>(flow.weekAvailability ?? []);
  // Set by the first change and not reset when somebody restores the old choice, so it means
  // "touched" and not "different".
  const [isChanged, setIsChanged] = useState(false);
  // `FlowStep` asks already about what was entered before.
  useUnsaved(isChanged && !flow.isChanged);

  // Rebuilds the week from the selected days and keeps the hours of those that were already in it.
  // With Monday 9 to 12 stored, selecting Monday and Wednesday keeps Monday's hours and gives
  // Wednesday one all-day range. Deselecting Monday drops its entry, so selecting it again starts
  // with an all-day range too. The sorting makes the stored order independent of the order of the
  // taps.
  const changeDays = (days: readonly WeekdayNumber[]) => {
    SnackbarManager.hide();
    setIsChanged(true);
    setWeekAvailability(
      sortDayNumbersStartingFromMonday(days).map(
        (weekdayNumber) =>
          weekAvailability.find((day) => day.weekdayNumber === weekdayNumber) ?? {
            weekdayNumber,
            timeRangesOnDay: [setUpAllDayTimeRange(dayStartHour)],
          },
      ),
    );
  };
  const changeFrequency = (weeks: number) => {
    SnackbarManager.hide();
    setIsChanged(true);
    setExceptionWeekFrequency(weeks);
  };
  // An exception needs at least one day, so an empty week stops here with a message. Otherwise the
  // new values are written over those in `flow`, while everything else in it, such as the id and
  // `seenTimes`, travels on. `isChanged` is joined with the earlier flag, so a pass through this
  // step without a tap does not clear it.
  const submit = () => {
    if (weekAvailability.length === 0) return SnackbarManager.show(t("Select days."));
    SnackbarManager.hide();
    pushRight(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_TIMES, {
      state: { ...flow, isChanged: isChanged || flow.isChanged, exceptionWeekFrequency, weekAvailability },
    });
  };
  const leave = useLeaving(() => {
    SnackbarManager.hide();
    // Both conditions matter, as the details path cannot be built without an id. `pushUp` reverses
    // the `pushDown` with which the details opened this step, and the state keeps the proxied
    // person for the details.
    if (flow.isEditFlow && availabilityId !== undefined)
      pushUp(getRecordPath(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_DETAILS, availabilityId), {
        state: { proxyModeForPersonId },
      });
    else pushLeft(SCHEDULING_ROUTES.AVAILABILITY_TYPE, { state: getTypeStepState(flow) });
  });
  return (
    <StepFrame title={t("Set exception frequency")} onBack={leave} onButtonPress={submit}>
      <ScrollView>
        <ScheduleContentWrapper isStep>
          <Section title={t("Days")}>
            <MultiSelect
              data={getExceptionDaysOptions()}
              // `MultiSelect` wants texts as ids.
              idExtractor={({ value }) => String(value)}
              labelExtractor={({ label }) => label}
              selected={getExceptionDaysFromWeekAvailability(weekAvailability).map(String)}
              onChange={(days) => changeDays(days.map((day) => Number(day) as WeekdayNumber))}
              scrollEnabled={false}
            />
          </Section>
          <Section title={t("Repeats every")}>
            <SingleSelectRadioButtons
              accessibilityLabel={t("Repeats every")}
              data={getExceptionWeekFrequencyOptions()}
              value={exceptionWeekFrequency}
              onValueChange={changeFrequency}
              scrollEnabled={false}
            />
          </Section>
        </ScheduleContentWrapper>
      </ScrollView>
    </StepFrame>
  );
};

export default ExceptionFrequencyView;
