import { useEffect, useRef } from "react";
import { type KeyDownEvent, StyleSheet, View } from "react-native";
import type { DateTime } from "../../core/time";
import { t } from "../../core/translator";
import { clock, type TimerHandle } from "../../platform/clock";
import type { IconName } from "../icon/Icon";
import { IconButton } from "../IconButton";
import { Text } from "../Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { useStable } from "../useStable";

interface Props {
  readonly date: DateTime;
  readonly onDateChange: (date: DateTime) => void;
  readonly mode: "time" | "datetime";
}

/** Chooses a time of day, or a day and a time, in steps that need no aiming. Held, they go on and get larger. */
export const DateTimePicker = ({ date, onDateChange, mode }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.picker}>
      {mode === "datetime" && (
        <Stepper
          isAcross
          name={t("Day")}
          text={date.format("ddd, MMM D, YYYY")}
          onStep={(step) => onDateChange(date.add(step, "day"))}
          onHeldStep={(step) => onDateChange(date.add(step, "week"))}
        />
      )}
      <View style={styles.time}>
        <Stepper
          name={t("Hour")}
          text={date.format("h")}
          onStep={(step) => onDateChange(shiftTime(date, step * 60))}
        />
        <Text variant="h3" aria-hidden>
          :
        </Text>
        <Stepper
          name={t("Minute")}
          text={date.format("mm")}
          onStep={(step) => onDateChange(shiftTime(date, step))}
          onHeldStep={(step) => onDateChange(shiftTime(date, stepToRoundMinute(date.minute(), step)))}
        />
        <Stepper
          name={t("AM or PM")}
          text={date.format("A")}
          onStep={() => onDateChange(shiftTime(date, 12 * 60))}
        />
      </View>
    </View>
  );
};

/** Nobody waits for sixty single minutes. */
const stepToRoundMinute = (minute: number, step: 1 | -1): number =>
  step > 0 ? 5 - (minute % 5) : -(minute % 5 || 5);

const MINUTES_OF_DAY = 24 * 60;

/** The day stays, whatever the time passes. */
const shiftTime = (date: DateTime, minutes: number): DateTime => {
  const minute = (date.hour() * 60 + date.minute() + minutes + MINUTES_OF_DAY) % MINUTES_OF_DAY;
  return date
    .startOf("day")
    .hour(Math.floor(minute / 60))
    .minute(minute % 60);
};

interface StepperProps {
  readonly name: string;
  readonly text: string;
  readonly onStep: (step: 1 | -1) => void;
  /** While a button is held down, if that takes larger steps. */
  readonly onHeldStep?: (step: 1 | -1) => void;
  /** Back and forth instead of up and down. */
  readonly isAcross?: boolean;
}

const KEYS: Readonly<Record<string, 1 | -1>> = { ArrowUp: 1, ArrowDown: -1 };

const Stepper = ({ name, text, onStep, onHeldStep = onStep, isAcross = false }: StepperProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const stepByKey = (event: KeyDownEvent) => {
    const step = KEYS[event.nativeEvent.key];
    if (!step) return;
    event.preventDefault();
    onStep(step);
  };
  const later = (
    <StepButton
      iconName={isAcross ? "chevron-right" : "chevron-up"}
      accessibilityLabel={t("%{name}: later", { name })}
      onStep={() => onStep(1)}
      onHeldStep={() => onHeldStep(1)}
    />
  );
  const earlier = (
    <StepButton
      iconName={isAcross ? "chevron-left" : "chevron-down"}
      accessibilityLabel={t("%{name}: earlier", { name })}
      onStep={() => onStep(-1)}
      onHeldStep={() => onHeldStep(-1)}
    />
  );
  return (
    <View onKeyDown={stepByKey} style={isAcross ? styles.across : styles.column}>
      {isAcross ? earlier : later}
      <Text
        role="status"
        aria-label={`${name} ${text}`}
        variant={isAcross ? "h6" : "h3"}
        style={styles.value}
      >
        {text}
      </Text>
      {isAcross ? later : earlier}
    </View>
  );
};

interface StepButtonProps {
  readonly iconName: IconName;
  readonly accessibilityLabel: string;
  readonly onStep: () => void;
  readonly onHeldStep: () => void;
}

const REPEAT_INTERVAL = 120;

const StepButton = ({ onStep, onHeldStep, ...rest }: StepButtonProps) => {
  const timer = useRef<TimerHandle>(undefined);
  const stepOn = useStable(onHeldStep);
  const stop = () => clock.clearInterval(timer.current);
  useEffect(() => stop, []);
  return (
    <IconButton
      {...rest}
      size={layoutMetrics.icon.xlg}
      onPress={onStep}
      onLongPress={() => {
        timer.current = clock.setInterval(stepOn, REPEAT_INTERVAL);
      }}
      onPressOut={stop}
      style={STEP_SIZE}
    />
  );
};

const STEP_SIZE = { minWidth: 64, minHeight: 56 };

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    picker: { alignItems: "center", gap: 16 },
    time: { flexDirection: "row", alignItems: "center", gap: 8 },
    column: { alignItems: "center" },
    across: { maxWidth: "100%", flexDirection: "row", alignItems: "center" },
    value: {
      minWidth: 72,
      flexShrink: 1,
      textAlign: "center",
      fontVariant: ["tabular-nums"],
      color: colors.primary,
    },
  });
