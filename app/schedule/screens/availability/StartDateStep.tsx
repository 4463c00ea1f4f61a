/*
 * Lets people pick a single day in a calendar and passes the flow on with that day as
 * `startTimestamp`. The first day allowed follows from the notice period, the role and whether
 * there is any earlier availability; the proposed day follows from that and from a choice made
 * before. Only the button hands the day over: until then it lives in this component's state, and
 * going back drops it.
 */
import { type ReactNode, useState } from "react";
import { useSelector } from "react-redux";
import { DateRangePicker } from "../../../components/dateRange/DateRangePicker";
import type { DateRepetition, InvalidPress } from "../../../components/dateRange/helpers";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { selectIsSchedulingAdminAndUp } from "../../../state/auth/personAuth";
import { selectDaysBeforeTimeOff } from "../../../state/settings/selectors";
import type { AvailabilityFlowState } from "../../availability/flowState";
import {
  determineStartTimestampBasedOnMinAndOriginal,
  determineStartTimestampBasedOnRepetition,
  getLastStartDay,
} from "../../availability/startDates";
import {
  getInvalidSnackbarMessageForDateRangePicker,
  getMinStartTimestamp,
  getStoreWeekStartsOn,
} from "../../model/companyRules";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { StepFrame } from "./StepFrame";

interface Props {
  readonly flow: AvailabilityFlowState;
  readonly title: string;
  readonly onBack: () => void;
  /** Gets the flow with the chosen day in it. */
  readonly onContinue: (flow: AvailabilityFlowState) => void;
  /** Only weekdays of this repetition can be chosen. */
  readonly repetition?: DateRepetition;
  /**
   * Handed to the calendar as they are; `submit` doesn't look at them.
   */
  readonly invalidTimestamps?: readonly number[];
  /** Shown above the calendar. */
  readonly children?: ReactNode;
}

const explain = ({ isInvalidDate, isOutOfRange }: InvalidPress): void =>
  SnackbarManager.show(getInvalidSnackbarMessageForDateRangePicker(isInvalidDate, isOutOfRange));

/** The step in which people choose a first day. It has to leave the company its days of notice. */
export const StartDateStep = ({
  flow,
  title,
  onBack,
  onContinue,
  repetition,
  invalidTimestamps,
  children,
}: Props) => {
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  const daysBeforeTimeOff = useSelector(selectDaysBeforeTimeOff);
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  // An absent list and an empty one both count as a first availability, since `!undefined` and
  // `!0` are true; a list with two starts gives false.
  const isFirstAvailability = !flow.pendingOrApprovedAvailabilityStartTimestamps?.length;
  // Managers and people with a first availability share one flag, so the calculation of the
  // earliest day doesn't tell them apart.
  const firstDay = getMinStartTimestamp(daysBeforeTimeOff, isManager || isFirstAvailability, weekStartsOn);
  // Runs only when the step opens. A later change of `firstDay` moves the calendar's limit but not
  // the day already chosen. `flow.startTimestamp` is set if people return to this step, or edit,
  // and lets their earlier choice be taken into account.
  const [start, setStart] = useState(() =>
    repetition
      ? determineStartTimestampBasedOnRepetition(firstDay, flow.startTimestamp, repetition)
      : determineStartTimestampBasedOnMinAndOriginal(firstDay, flow.startTimestamp),
  );

  const submit = () => {
    // There may be no day to propose, or it may have been cleared, so the flow must not go on
    // without this check.
    if (start === undefined) return SnackbarManager.show(t("Select date."));
    SnackbarManager.hide();
    onContinue({ ...flow, startTimestamp: start });
  };
  // With a repetition, presses on days that can't be chosen get no explanation, as `explain` is
  // only passed on without one.
  return (
    <StepFrame title={title} onBack={onBack} onButtonPress={submit}>
      <ScheduleContentWrapper isStep>
        {children}
        <DateRangePicker
          isSingleDayPicker
          startDate={start === undefined ? null : fromSeconds(start)}
          maxStartDate={fromSeconds(firstDay)}
          maxEndDate={getLastStartDay()}
          invalidTimestamps={invalidTimestamps}
          repetition={repetition}
          onChange={([day]) => {
            // A message about a wrong or missing day no longer applies once another is picked.
            SnackbarManager.hide();
            // Kept as whole seconds at the start of the day: a day object at 15:30 gives the
            // timestamp of 00:00 on that date. No day gives undefined, which `submit` then
            // catches.
            setStart(day?.startOf("day").unix());
          }}
          onInvalidPress={repetition ? undefined : explain}
        />
      </ScheduleContentWrapper>
    </StepFrame>
  );
};
