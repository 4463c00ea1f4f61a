import { useState } from "react";
import { Button } from "../../components";
import { Modal } from "../../components/Modal";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { useLeaveAbandoned } from "../clock/useLeaveAbandoned";
import type { PunchPhoto } from "../records/punches";
import { getFormattedDurationHoursMinutes } from "../rules/durations";
import { getTotalBreakDuration } from "../rules/flags";
import type { HomePopupProps } from "./usePopups";

interface Props extends Pick<HomePopupProps, "person" | "settings" | "close" | "onForgot" | "startAgain"> {
  readonly clockOutCallback: () => Promise<unknown>;
  readonly clockOutTimestamp: number;
  readonly photo: PunchPhoto | null;
}

/**
 * Asks before the clock-out after a very long shift: somebody may have forgotten an earlier one, and would be paid for
 * the time since. Where people may enter times themselves, that is the main way on.
 */
export const OverMaxShiftModal = ({
  person,
  settings: { maxShiftSeconds, shouldAllowManualPunches },
  clockOutCallback,
  clockOutTimestamp,
  photo,
  onForgot,
  startAgain,
  close,
}: Props) => {
  const [isClockingOut, setIsClockingOut] = useState(false);
  // Whoever comes next may answer for the person, but enters no time for them.
  const [isAbandoned, setIsAbandoned] = useState(false);
  useLeaveAbandoned(person, { leave: () => setIsAbandoned(true) });
  const { latestClockPunch: punch } = person;
  const worked = punch?.clockInTimestamp
    ? clockOutTimestamp - punch.clockInTimestamp - getTotalBreakDuration(punch)
    : 0;
  const clockOut = async () => {
    setIsClockingOut(true);
    await clockOutCallback();
    setIsClockingOut(false);
  };
  const cancel = () => {
    // While the clock-out is being stored, it would be wrong to say that the person is still clocked in.
    if (isClockingOut) return;
    close();
    SnackbarManager.show(t("%{name} is still clocked in.", { name: getFullName(person) }));
  };
  const enterTime = () => {
    if (!isAbandoned) return onForgot("CLOCK_OUT", photo);
    // Says what cancelling says, since the clock-out is gone also if nobody enters the PIN.
    cancel();
    startAgain();
  };
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={t("Such a long shift?")} />
      <Modal.TextContent
        text={t("%{name} has worked %{worked}. The longest shift here is %{longest}.", {
          name: getFullName(person),
          worked: getFormattedDurationHoursMinutes(worked),
          longest: getFormattedDurationHoursMinutes(maxShiftSeconds ?? 0),
        })}
      />
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button
          asLink={shouldAllowManualPunches === true}
          loading={isClockingOut}
          onPress={() => void clockOut()}
        >
          {t("Clock out")}
        </Button>
        {shouldAllowManualPunches && (
          <Button disabled={isClockingOut} onPress={enterTime}>
            {t("Forgot to clock out")}
          </Button>
        )}
      </Modal.Footer>
    </Modal>
  );
};
