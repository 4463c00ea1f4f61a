/*
 * Draws the button of a stopwatch in its three states: not started, running, and completed. The
 * state follows from timer and isCompleted alone, so nothing about the measurement is kept here.
 * While the watch runs, the button is drawn again each second, and a press is passed on until the
 * watch is completed.
 */
import { useSyncExternalStore } from "react";
import { StyleSheet } from "react-native";
import { useAppTheme } from "../../../components/theme";
import { useSingleTap } from "../../../components/useSingleTap";
import { followTime } from "../../../core/async/followTime";
import { nowInSeconds } from "../../../core/time";
import { formatPassedTime } from "../../../core/time/durations";
import { t } from "../../../core/translator";
import { ListItemButton } from "../itemParts/ListItemButton";

interface Props {
  /** The time of the start while the watch runs, afterwards the milliseconds measured. */
  readonly timer: number | null | undefined;
  readonly isCompleted: number | null | undefined;
  readonly promptText: string;
  readonly isReadOnly: boolean;
  readonly isSaving: boolean;
  readonly onTimerPress: () => void;
}

export const StopWatch = ({ timer, isCompleted, promptText, isReadOnly, isSaving, onTimerPress }: Props) => {
  const { colors } = useAppTheme();
  // A start without a completion means running. A timer of 0 counts as not started.
  const running = Boolean(timer) && !isCompleted;
  const press = useSingleTap(onTimerPress);
  const now = useSeconds(running);
  // The unit of timer changes with the state. Completed, 90000 milliseconds give 90 seconds;
  // running, a start at 1000 and a present time of 1090 give 90 as well. Without a start the
  // result is 0.
  const passed = isCompleted ? Math.round((timer ?? 0) / 1000) : now - (timer ?? now);
  // A start later than this device's clock would give a negative time, which is shown as zero.
  const timevalue = formatPassedTime(Math.max(0, passed));
  const label = running ? t("Stop %{timevalue}", { timevalue }) : isCompleted ? timevalue : t("Start timer");
  return (
    <ListItemButton
      leadingIcon="timer-outline"
      label={label}
      accessibilityLabel={`${promptText} ${label}`}
      aria-busy={isSaving}
      color={running ? colors.green700 : colors.primary}
      outlined={isReadOnly ? !isCompleted : !running}
      disabled={isReadOnly}
      onPress={() => !isCompleted && press()}
      style={styles.button}
    />
  );
};

/**
 * Both subscribe functions stand outside the hook to stay the same between renders, as React
 * subscribes anew whenever it gets another function.
 */
const stand = () => () => {};
const tick = (draw: () => void) => followTime(draw, 1000);

/** The present time in unix seconds, which changes only while the watch runs. */
const useSeconds = (isRunning: boolean): number =>
  useSyncExternalStore(isRunning ? tick : stand, nowInSeconds);

const styles = StyleSheet.create({ button: { alignSelf: "flex-end" } });
