/*
 * Waits 15 seconds for a probe to connect and then shows a message with a button to the settings.
 * The ref holds at most one wait, which a connection or unmounting ends. Where links offers no
 * openBluetoothSettings, no wait starts.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { useSelector } from "react-redux";
import { isBLEPoweredOn } from "../../../../bluetooth/state/ble";
import { isCurrentProbeConnected } from "../../../../bluetooth/state/probeSelectors";
import SnackbarManager from "../../../../components/snackbar/SnackbarManager";
import { t } from "../../../../core/translator";
import { clock, type TimerHandle } from "../../../../platform/clock";
import { links } from "../../../../platform/links";

const SNACKBAR_TIMEOUT = 15_000;

/** Suggests the Bluetooth settings when no probe connects, on systems that can open them. */
export const useBluetoothHint = (): void => {
  const isPoweredOn = useSelector(isBLEPoweredOn);
  const isConnected = useSelector(isCurrentProbeConnected);
  const timer = useRef<TimerHandle>(undefined);
  const stop = () => {
    clock.clearTimeout(timer.current);
    timer.current = undefined;
  };
  // As an effect event it reads the adapter's state when the time is up, not when the wait began.
  // Emptying the ref lets a later change start a new wait.
  const tell = useEffectEvent(() => {
    timer.current = undefined;
    const { openBluetoothSettings } = links;
    SnackbarManager.show(isPoweredOn ? t("Try resetting bluetooth.") : t("Enable bluetooth."), {
      duration: SnackbarManager.USER_DISMISS,
      action: { text: "SETTINGS", onPress: () => void openBluetoothSettings?.() },
    });
  });
  // Turning the adapter on or off doesn't restart a running wait.
  useEffect(() => {
    if (isConnected) stop();
    else if (links.openBluetoothSettings) timer.current ??= clock.setTimeout(() => tell(), SNACKBAR_TIMEOUT);
  }, [isPoweredOn, isConnected]);
  // The first render's stop is enough, since every render shares the same ref.
  useEffect(() => stop, []);
};
