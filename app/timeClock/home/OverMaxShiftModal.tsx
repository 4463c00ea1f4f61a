import { useState } from "react";
import { Button } from "../../components";
import { Modal } from "../../components/Modal";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { getFormattedDurationHoursMinutes } from "../rules/durations";
import { getTotalBreakDuration } from "../rules/flags";
import type { HomePopupProps } from "./usePopups";

interface Props extends Pick<HomePopupProps, "person" | "settings" | "close"> {
  readonly clockOutCallback: () => Promise<unknown>;
  readonly clockOutTimestamp: number;
}

/** After so long a shift somebody may have forgotten to clock out before, and would be paid for it. */
export const OverMaxShiftModal = ({
  person,
  settings: { maxShiftSeconds },
  clockOutCallback,
  clockOutTimestamp,
  close,
}: Props) => {
  const [isClockingOut, setIsClockingOut] = useState(false);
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
    // Nobody is told that they are still clocked in while they are clocked out.
    if (isClockingOut) return;
    close();
    SnackbarManager.show(t("%{name} is still clocked in.", { name: getFullName(person) }));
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
        <Button loading={isClockingOut} onPress={() => void clockOut()}>
          {t("Clock out")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};
