import { useEffect } from "react";
import { useSelector } from "react-redux";
import { isBLEPoweredOn } from "../../../../bluetooth/state/ble";
import { isCurrentProbeConnected } from "../../../../bluetooth/state/probeSelectors";
import SnackbarManager from "../../../../components/snackbar/SnackbarManager";
import { t } from "../../../../core/translator";
import { clock } from "../../../../platform/clock";
import { links } from "../../../../platform/links";

const SNACKBAR_TIMEOUT = 15_000;

/** Tells what may help where no probe connects, as long as the system has a page for it. */
export const useBluetoothHint = (): void => {
  const isPoweredOn = useSelector(isBLEPoweredOn);
  const isConnected = useSelector(isCurrentProbeConnected);
  useEffect(() => {
    const { openBluetoothSettings } = links;
    if (isConnected || !openBluetoothSettings) return undefined;
    const timer = clock.setTimeout(
      () =>
        SnackbarManager.show(isPoweredOn ? t("Try resetting bluetooth.") : t("Enable bluetooth."), {
          duration: SnackbarManager.USER_DISMISS,
          action: { text: "SETTINGS", onPress: () => void openBluetoothSettings() },
        }),
      SNACKBAR_TIMEOUT,
    );
    return () => clock.clearTimeout(timer);
  }, [isPoweredOn, isConnected]);
};
