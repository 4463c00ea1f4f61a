/*
 * Edits a copy of a week day by day and gives it back within the flow, both on going back and on
 * continuing. Each change goes through `changeDay` into the local week; `leave` sorts the ranges
 * and merges the week into the flow. Only continuing is checked: the first problem found is shown,
 * its day is scrolled to, and the step stays open.
 */
import { type ReactNode, useState } from "react";
import { ScrollView, View } from "react-native";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useFirstMissing } from "../../../components/useFirstMissing";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import {
  checkWeekDaysForMissingReasons,
  checkWeekForInvertedTimeRange,
  checkWeekForOverlappingTimeRanges,
  getPreviousDayTimeRanges,
  renewDaysOff,
} from "../../availability/checkWeek";
import type { AvailabilityFlowState } from "../../availability/flowState";
import type { DayAvailability, WeekAvailability } from "../../availability/records";
import { formatHour } from "../../availability/texts";
import { sortTimeRanges } from "../../availability/week";
import { AvailabilityDayCard } from "../../components/availability/AvailabilityDayCard";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { StepFrame } from "./StepFrame";

interface Props {
  readonly flow: AvailabilityFlowState;
  /**
   * Read only when the step opens; a different value later doesn't replace the hours being edited.
   */
  readonly initialWeek: WeekAvailability;
  readonly title: string;
  /** Both get the flow with the hours entered so far. */
  readonly onBack: (flow: AvailabilityFlowState) => void;
  readonly onContinue: (flow: AvailabilityFlowState) => void;
  /** Shown above the days. */
  readonly children?: ReactNode;
}

/** The step in which people set the hours of each day, for a week or an exception. */
export const TimesStep = ({ flow, initialWeek, title, onBack, onContinue, children }: Props) => {
  const { allowPreferred = false, dayStartHour } = flow;
  const [week, setWeek] = useState(() => renewDaysOff(dayStartHour, initialWeek));
  const [isChanged, setIsChanged] = useState(false);
  // Has the weekday number of the day to correct as its key, the same key under which `refOf`
  // registers each card.
  const [wrong, setWrong] = useState<Readonly<Record<string, true>> | null>(null);
  const { list, refOf, bringIntoView } = useFirstMissing(wrong);
  // `FlowStep` asks already if the hours had changed before this step, and one question is enough.
  useUnsaved(isChanged && !flow.isChanged);

  // Finds the day by its weekday number, which therefore has to be unique in the week. Building on
  // `days` and not on `week` keeps two changes made before the next render from overwriting each
  // other.
  const changeDay = ({ weekdayNumber }: DayAvailability, changes: Partial<DayAvailability>) => {
    setIsChanged(true);
    setWeek((days) =>
      days.map((day) => (day.weekdayNumber === weekdayNumber ? { ...day, ...changes } : day)),
    );
  };
  // Both ways out pass through here, so hours entered so far survive a step back. `isChanged`
  // stays true if an earlier step or visit had set it. Sorting waits until now, so ranges keep
  // their places while they are being edited.
  const leave = (go: (next: AvailabilityFlowState) => void) => {
    SnackbarManager.hide();
    go({
      ...flow,
      isChanged: isChanged || flow.isChanged,
      weekAvailability: sortTimeRanges(week, dayStartHour),
    });
  };
  const submit = () => {
    const hour = formatHour(dayStartHour);
    // The order decides which message comes first, ahead of the order of days. If Monday lacks a
    // reason and Tuesday has overlapping ranges, the overlap is reported and Tuesday brought into
    // view; Monday's turn comes with the next press.
    const problems = [
      [
        checkWeekForInvertedTimeRange,
        t("Set time range between %{dayStartHour} and %{dayStartHour} the next day.", { dayStartHour: hour }),
      ],
      [checkWeekForOverlappingTimeRanges, t("Resolve overlapping time ranges.")],
      [checkWeekDaysForMissingReasons, t("Reason required if not available all day.")],
    ] as const;
    for (const [check, text] of problems) {
      // The checks take a whole week, so each day is passed alone in a list to learn which one
      // fails.
      const wrongDay = week.find((day) => check(dayStartHour, [day]));
      if (!wrongDay) continue;
      // Marks missing reasons whichever check has failed, so these errors are visible on their
      // cards together with the reported problem. With none missing, the week stays as it is.
      setWeek(checkWeekDaysForMissingReasons(dayStartHour, week) ?? week);
      SnackbarManager.show(text);
      // The message names no day.
      setWrong({ [wrongDay.weekdayNumber]: true });
      // Leaves `submit` at the first problem, so `onContinue` is reached only when all three
      // checks have passed for every day.
      return bringIntoView();
    }
    leave(onContinue);
  };
  // Each card also gets the ranges of the day before it, taken from the edited week, so it follows
  // changes made to its neighbour. Typing a reason removes that day's error at once, without
  // waiting for the next check. `keyboardShouldPersistTaps` lets a tap on a control work while the
  // keyboard is open, where it would otherwise only close it.
  return (
    <StepFrame title={title} onBack={() => leave(onBack)} onButtonPress={submit}>
      <ScrollView ref={list} keyboardShouldPersistTaps="handled">
        <ScheduleContentWrapper isStep>
          {children}
          {week.map((day, index) => (
            <View key={day.weekdayNumber} ref={refOf(String(day.weekdayNumber))}>
              <AvailabilityDayCard
                {...day}
                allowPreferred={allowPreferred}
                dayStartHour={dayStartHour}
                previousDayTimeRanges={getPreviousDayTimeRanges(week, index)}
                reasonPlaceholder={t("Please tell us why you are not available all day...")}
                onReasonChange={(reason) => changeDay(day, { reason, reasonError: undefined })}
                updateTimeRangesOnDay={(timeRangesOnDay) => changeDay(day, { timeRangesOnDay })}
              />
            </View>
          ))}
        </ScheduleContentWrapper>
      </ScrollView>
    </StepFrame>
  );
};
