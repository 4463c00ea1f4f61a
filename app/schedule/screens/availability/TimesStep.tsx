import { type ReactNode, useState } from "react";
import { ScrollView } from "react-native";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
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
  // `FlowStep` asks already if the hours had changed before this step, and one question is enough.
  useUnsaved(isChanged && !flow.isChanged);

  const changeDay = ({ weekdayNumber }: DayAvailability, changes: Partial<DayAvailability>) => {
    setIsChanged(true);
    setWeek((days) =>
      days.map((day) => (day.weekdayNumber === weekdayNumber ? { ...day, ...changes } : day)),
    );
  };
  const leave = (go: (next: AvailabilityFlowState) => void) => {
    SnackbarManager.hide();
    go({
      ...flow,
      isChanged: isChanged || flow.isChanged,
      weekAvailability: sortTimeRanges(week, dayStartHour),
    });
  };
  const submit = () => {
    if (checkWeekForInvertedTimeRange(dayStartHour, week))
      return SnackbarManager.show(
        t("Set time range between %{dayStartHour} and %{dayStartHour} the next day.", {
          dayStartHour: formatHour(dayStartHour),
        }),
      );
    if (checkWeekForOverlappingTimeRanges(dayStartHour, week))
      return SnackbarManager.show(t("Resolve overlapping time ranges."));
    const marked = checkWeekDaysForMissingReasons(dayStartHour, week);
    if (!marked) return leave(onContinue);
    setWeek(marked);
    SnackbarManager.show(t("Reason required if not available all day."));
  };
  return (
    <StepFrame title={title} onBack={() => leave(onBack)} onButtonPress={submit}>
      <ScrollView keyboardShouldPersistTaps="handled">
        <ScheduleContentWrapper isStep>
          {children}
          {week.map((day, index) => (
            <AvailabilityDayCard
              key={day.weekdayNumber}
              {...day}
              allowPreferred={allowPreferred}
              dayStartHour={dayStartHour}
              previousDayTimeRanges={getPreviousDayTimeRanges(week, index)}
              reasonPlaceholder={t("Please tell us why you are not available all day...")}
              onReasonChange={(reason) => changeDay(day, { reason, reasonError: undefined })}
              updateTimeRangesOnDay={(timeRangesOnDay) => changeDay(day, { timeRangesOnDay })}
            />
          ))}
        </ScheduleContentWrapper>
      </ScrollView>
    </StepFrame>
  );
};
