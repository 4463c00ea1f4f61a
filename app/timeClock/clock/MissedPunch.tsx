/*
 * Handles the late entry of a clock-in, a clock-out, or the start or end of a break. MissedPunch
 * loads the shifts and holds the chosen time and the reason, while Form derives the first time,
 * the faults, the flags and whether saving is blocked. MissedTimeForm draws the result and reports
 * changes back up. Form has the action as its key, so its own state starts afresh when the action
 * changes. Saving goes through useRecord with the action, time, photo and reason.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { useDimensions } from "../../components";
import { PanelHeader } from "../../components/DialogBox/PanelHeader";
import { CentredPanel } from "../../components/portal/CentredPanel";
import { isTabletOrBigger } from "../../components/theme/isMobile";
import { useUnsaved } from "../../components/useUnsaved";
import { getFullName } from "../../core/text/names";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import type { HomePopupProps } from "../home/usePopups";
import type { PunchPhoto } from "../records/punches";
import { useShifts } from "../records/useShifts";
import { isBreakForgotten } from "../rules/breaks";
import { getBlockEarlyPunchInMessage } from "../rules/flagMessages";
import { getFlags, isClockInRefused } from "../rules/flags";
import { describeMissed, findFault, findLikelyTimes, guessClockOut } from "../rules/missedTimes";
import { isOnBreak } from "../rules/punchState";
import { getShiftForClockIn, getShiftForPunch } from "../rules/shifts";
import type { ClockAction, ScheduleShift } from "../rules/types";
import { isAdminPunch, isBlockedPunch } from "../rules/whoPunches";
import { isNextDay } from "./actions";
import { MissedTimeForm } from "./MissedTimeForm";
import { useLeaveAbandoned } from "./useLeaveAbandoned";
import { useRecord } from "./useRecord";

interface Props extends HomePopupProps {
  /** The action that was forgotten. */
  readonly action: ClockAction;
  readonly photo: PunchPhoto | null;
}

const isBreak = (action: ClockAction): boolean => action === "BREAK_IN" || action === "BREAK_OUT";

/**
 * Stands in for the answer in break forms while the query has no data, so that they needn't wait
 * for it.
 */
const NO_SHIFTS = { scheduleShifts: [] };

/** The form for a forgotten punch or break: people enter when it was, and why they enter it only now. */
export const MissedPunch = (props: Props) => {
  const { action, person, settings, close } = props;
  const [openedAt] = useState(nowInSeconds);
  // Undefined means that the time is untouched. Form then uses its own first time and may treat
  // the time as missing.
  const [chosenTime, setChosenTime] = useState<number>();
  const [reason, setReason] = useState("");
  const isWide = isTabletOrBigger(useDimensions().width);
  const signedIn = useSelector(selectAuthedPerson);
  // Settled once on opening. If an admin signs in or out later, the way in which this form was
  // reached stays the same.
  const [hasEnteredPin] = useState(() => !isAdminPunch(signedIn, person));
  useLeaveAbandoned(person, { leave: close });

  // The last clock-out or, without one, the longest shift counted back from the opening: with
  // maxShiftSeconds at 36000 that is ten hours earlier. Only a clock-in passes it on to useShifts.
  const earliest = person.latestClockPunch?.clockOutTimestamp ?? openedAt - (settings.maxShiftSeconds ?? 0);
  const query = useShifts(person, openedAt, settings, action === "CLOCK_IN" ? earliest : undefined);
  // Breaks aren't compared with the schedule, so they don't need the shifts.
  const answer = isBreak(action) ? (query.data ?? NO_SHIFTS) : query.data;
  // Comes after the hooks, which have to run in each render even if manual punches are switched
  // off meanwhile.
  if (!settings.shouldAllowManualPunches) return null;
  return (
    <CentredPanel onDismiss={close} style={{ width: isWide ? 760 : 420 }}>
      <PanelHeader title={getFullName(person)} onClosePress={close} />
      <QueryState query={query} data={answer}>
        {({ scheduleShifts }) => (
          <Form
            key={action}
            {...props}
            shifts={scheduleShifts ?? []}
            openedAt={openedAt}
            hasEnteredPin={hasEnteredPin}
            chosenTime={chosenTime}
            onTimeChange={setChosenTime}
            reason={reason}
            onReasonChange={setReason}
          />
        )}
      </QueryState>
    </CentredPanel>
  );
};

interface FormProps extends Props {
  readonly shifts: readonly ScheduleShift[];
  readonly openedAt: number;
  readonly hasEnteredPin: boolean;
  /** Missing until people change the time with which the form begins. */
  readonly chosenTime?: number;
  readonly onTimeChange: (time?: number) => void;
  readonly reason: string;
  readonly onReasonChange: (reason: string) => void;
}

const Form = (props: FormProps) => {
  const { action, person, settings, photo, shifts, openedAt, chosenTime, onTimeChange, reason, onForgot } =
    props;
  const latestPunch = person.latestClockPunch;
  const isClockIn = action === "CLOCK_IN";
  const signedIn = useSelector(selectAuthedPerson);
  // Supplies the event to record, the last time, the limits and the texts. The whole object is
  // also spread into MissedTimeForm.
  const missed = describeMissed(action, latestPunch);
  // Whoever went home in a break left as it began, whatever was planned.
  const isFromBreak = action === "CLOCK_OUT" && isOnBreak(person);
  // Kept in state so that the suggestion doesn't jump when shifts or the person change under an
  // open form. Only a clock-out gets a guess: the start of the running break if there is one,
  // otherwise what guessClockOut finds in the shifts. The other actions begin with the opening
  // time.
  const [firstTime] = useState(() => {
    if (action !== "CLOCK_OUT") return openedAt;
    return (isFromBreak && missed.lastTime) || guessClockOut(shifts, openedAt, missed);
  });
  const time = chosenTime ?? firstTime;
  const { save, isSaving } = useRecord({ ...props, event: missed.event });
  // Only a typed reason counts as unsaved input; a changed time alone doesn't.
  useUnsaved(reason !== "");

  const outside = findFault(time, openedAt, missed.limits);
  // Checked only for a time within the limits. If the break would be too long by the entered time,
  // the person probably worked on after it, so the message asks for the break's end and the save
  // button gives way to one for that.
  const hasWorkedOn = outside === null && isFromBreak && isBreakForgotten(person, shifts, time);
  const fault = hasWorkedOn ? t("If you went back to work, first enter when your break ended.") : outside;
  // Follows the entered time, so flags and refusal change as soon as another time is picked.
  const flags = getFlags(shifts, time, isClockIn, latestPunch, settings);
  const isRefused = isBlockedPunch(signedIn, {
    isAgainstRule: isClockIn && isClockInRefused(flags, settings),
  });
  // A break that runs has to end somehow, so admins may end it at any time.
  const mayBeWrong = action === "BREAK_OUT";
  // The form begins with the present time, which would count hours of work as a break, or the night as work.
  const isTimeMissing =
    chosenTime === undefined &&
    (action === "CLOCK_OUT"
      ? firstTime === openedAt && isNextDay(person, openedAt)
      : mayBeWrong && isBreakForgotten(person, shifts, openedAt));
  // The grounds are kept apart because isBlockedPunch weighs them together with who is signed in.
  // A break end outside the limits is against the rule but not impossible, while a clock-in there
  // is both. A clock-out that still shows the opening time on the next day stays incomplete, even
  // with a reason, until a time is picked.
  const isBlocked = isBlockedPunch(signedIn, {
    isAgainstRule: isRefused || fault !== null,
    isImpossible: fault !== null && !mayBeWrong,
    isIncomplete: reason === "" || isTimeMissing,
  });
  // A clock-in is matched by the entered time alone, the other actions by the latest punch with
  // the entered time as the present. If that finds nothing, the shift from the flags is used.
  const shift = isClockIn
    ? getShiftForClockIn(shifts, time)
    : (getShiftForPunch({ shifts, punchWindow: settings.punchWindow, latestPunch, now: time }) ??
      flags.shift);
  // Clears the time first, since the one picked for the clock-out would be wrong as the end of the
  // break. The photo is passed on, so no second one has to be taken.
  const endBreak = () => {
    onTimeChange(undefined);
    onForgot("BREAK_OUT", photo);
  };
  return (
    <MissedTimeForm
      {...props}
      {...missed}
      time={time}
      findLikelyTimes={(chosenDay) =>
        findLikelyTimes(action, isFromBreak ? [] : shifts, {
          lastTime: missed.lastTime,
          openedAt,
          chosenDay,
        })
      }
      shift={isBreak(action) ? undefined : (shift ?? null)}
      fault={
        fault ??
        (isRefused ? getBlockEarlyPunchInMessage(flags, settings) : null) ??
        (isTimeMissing && reason !== "" ? missed.timeLabel : null)
      }
      isClockIn={isClockIn}
      isBlocked={isBlocked}
      isSaving={isSaving}
      onSave={() => void save(action, time, photo, reason)}
      onEndBreak={hasWorkedOn ? endBreak : undefined}
    />
  );
};
