import { useEffect, useRef } from "react";
import { Icon, useAppTheme } from "../../../components";
import SnackbarManager, { SnackbarType } from "../../../components/snackbar/SnackbarManager";
import { useStable } from "../../../components/useStable";
import { logLabels } from "../../../core/logging";
import { t } from "../../../core/translator";
import { clock, type TimerHandle } from "../../../platform/clock";

/** The most milliseconds between two taps of a series. */
const BURST = 500;
const TAPS_FOR_A_TIP = 3;
const TIP_STAYS = 3000;

/**
 * Tells people who tap a tile again and again how to get several labels at once. Gives the function that counts taps.
 */
export const useMultiPrintTip = (isHidden: boolean, onShown?: () => void) => {
  const { colors } = useAppTheme();
  const burst = useRef<{ taps: number; timer?: TimerHandle }>({ taps: 0 });
  useEffect(() => {
    const { current } = burst;
    return () => clock.clearTimeout(current.timer);
  }, []);
  const end = useStable(() => {
    const { taps: count } = burst.current;
    burst.current.taps = 0;
    if (count > 1) logLabels("MANUAL_MULTIPRINT", { count });
    if (isHidden || count < TAPS_FOR_A_TIP) return;
    SnackbarManager.show(t("Long press on a tile to print multiple labels."), {
      duration: TIP_STAYS,
      type: SnackbarType.Light,
      icon: <Icon name="lightbulb-on" size={22} color={colors.yellow600} />,
    });
    onShown?.();
  });
  return () => {
    burst.current.taps += 1;
    clock.clearTimeout(burst.current.timer);
    burst.current.timer = clock.setTimeout(end, BURST);
  };
};
