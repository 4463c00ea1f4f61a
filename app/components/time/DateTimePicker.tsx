import { type Ref, useEffect, useRef, useState } from "react";
import {
  type KeyDownEvent,
  StyleSheet,
  TextInput,
  type TextInputInstance,
  type TextInputKeyPressEvent,
  View,
} from "react-native";
import type { DateTime } from "../../core/time";
import { t } from "../../core/translator";
import { clock, type TimerHandle } from "../../platform/clock";
import type { IconName } from "../icon/Icon";
import { IconButton } from "../IconButton";
import { HeardText, Text } from "../Text";
import { type AppTheme, layoutMetrics, typography, useAppTheme, useDynamicStyleSheet } from "../theme";
import { useNumberText } from "../useNumberText";
import { useStable } from "../useStable";
import { findMeantTime, goOnFrom, type Known, type Said, typeOver } from "./meantTime";
import { shiftTime } from "./shiftTime";
import { getOtherHalf, readTypedTime, type TypedTime } from "./typedTime";

interface Props extends Omit<Known, "hasDay"> {
  readonly date: DateTime;
  readonly onDateChange: (date: DateTime) => void;
  readonly mode: "time" | "datetime";
}

/**
 * Chooses a time of day, or a day and a time. Its numbers can be typed, or changed in steps that need no aiming. Held, they
 * go on and get larger.
 */
export const DateTimePicker = ({ date, onDateChange, mode, ...limits }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const hourField = useRef<TextInputInstance>(null);
  const minuteField = useRef<TextInputInstance>(null);
  const [typing, setTyping] = useState<Typing | null>(null);
  const [choice, setChoice] = useState<Choice | null>(null);
  const known = { ...limits, hasDay: mode === "datetime" };
  const { startDate, endDate, isPlanned, findLikelyDates } = known;
  // What was said ends where the owner sets another time.
  const { opened, said }: Pick<Choice, "opened" | "said"> = choice?.time.isSame(date, "minute")
    ? choice
    : { opened: date, said: { time: date } };
  const say = (next: Said, over: Over = { opened, onDateChange }) => {
    const time = findMeantTime(over.opened, next, known);
    setChoice({ opened: over.opened, said: next, time });
    over.onDateChange(time);
  };
  const endTyping = () => setTyping(null);
  // Each digit has all of them read anew: "13" is an hour, but "130" is 1:30.
  const type = (text: string) => {
    const over = typing?.over ?? { opened, said, date, onDateChange };
    const typed = readTypedTime(text);
    (typed.minute === undefined ? hourField : minuteField).current?.focus();
    setTyping({ ...typed, over });
    say(typeOver(over.said, over.date, typed), over);
  };
  const typeMinute = (entered: string) => {
    const { hour = ":", minute = "" } = typing ?? {};
    // Whoever deletes a digit is done with the hour.
    type(hour + (entered.length < minute.length ? ":" : "") + entered);
  };
  const goBackToHour = (event: TextInputKeyPressEvent) => {
    if (event.nativeEvent.key !== "Backspace" || !typing || typing.minute) return;
    event.preventDefault();
    type(typing.hour.replace(/\d\D*$/, ""));
  };
  const stepTo = (time: DateTime, changed: Partial<Said> = {}) => {
    endTyping();
    say({ ...goOnFrom(time, said), ...changed });
  };
  const stepToHour = (time: DateTime) =>
    stepTo(time, { isHourChosen: time.hour() !== opened.hour() && !endDate?.isBefore(time) });
  const stepToDay = (time: DateTime) => {
    const day = time.isSame(opened, "day") ? undefined : time;
    // Only the day changes. But what was typed of a forgotten punch goes by the shift of that day.
    const typed = findLikelyDates && said.typed;
    const isThere = typed && findMeantTime(opened, { ...said, day, time }, known).isSame(time, "day");
    stepTo(time, { day, typed: isThere ? typed : undefined });
  };
  // The second press leads back to what was there before the first one, whatever day that had led to.
  const changeHalf = () =>
    stepTo(said.typed ? date : said.time, { half: getOtherHalf(date), isHourChosen: true });
  /** Whoever steps on to the day to which a time that is over today has moved by itself means the same one. */
  const isMoved = isPlanned && !said.day && date.isAfter(opened, "day");
  return (
    <View style={styles.picker}>
      {mode === "datetime" && (
        <Stepper
          isAcross
          name={t("Day")}
          text={date.format("ddd, MMM D, YYYY")}
          isFirst={startDate && !date.isAfter(startDate, "day")}
          onStep={(by) => stepToDay(isMoved && by > 0 ? date : date.add(by, "day"))}
          onHeldStep={(by) => stepToDay(keepFrom(startDate, date.add(by, "week")))}
        />
      )}
      {/* Tells screen readers the new time after a step, which the fields don't. */}
      <HeardText role="status">{date.format("h:mm A")}</HeardText>
      <View style={styles.time}>
        <Stepper
          name={t("Hour")}
          text={date.format("h")}
          onStep={(by) => stepToHour(shiftTime(date, by * 60))}
          typed={{
            digits: typing?.minute === undefined ? typing?.hour : undefined,
            onBegin: () => setTyping({ hour: "" }),
            onEnd: endTyping,
            onType: type,
            ref: hourField,
          }}
        />
        <Text variant="h3" aria-hidden>
          :
        </Text>
        <Stepper
          name={t("Minute")}
          text={date.format("mm")}
          onStep={(by) => stepTo(shiftTime(date, by))}
          onHeldStep={(by) => stepTo(shiftTime(date, stepToRoundMinute(date.minute(), by)))}
          typed={{
            digits: typing?.minute,
            onBegin: () => setTyping({ hour: ":", minute: "" }),
            onEnd: endTyping,
            onType: typeMinute,
            onKeyPress: goBackToHour,
            ref: minuteField,
          }}
        />
        <Stepper name={t("AM or PM")} text={date.format("A")} onStep={changeHalf} />
      </View>
    </View>
  );
};

/** Moves a date before the start date to that day. The time of day stays. */
const keepFrom = (startDate: DateTime | undefined, date: DateTime): DateTime =>
  date.add(Math.max(0, startDate?.startOf("day").diff(date.startOf("day"), "day") ?? 0), "day");

/** A held button steps from one multiple of five to the next: nobody waits for sixty single minutes. */
const stepToRoundMinute = (minute: number, step: 1 | -1): number =>
  step > 0 ? 5 - (minute % 5) : -(minute % 5 || 5);

/** The time with which the picker opened, what was said since, and the time that follows from both. */
interface Choice {
  readonly opened: DateTime;
  readonly said: Said;
  readonly time: DateTime;
}

type Over = Pick<Choice, "opened"> & Pick<Props, "onDateChange">;

interface Typing extends TypedTime {
  /**
   * From before the first digit: all are written over that, since "1" may be on its way to "11". So is what the owner moves
   * along with this time.
   */
  readonly over?: Over & Pick<Choice, "said"> & Pick<Props, "date">;
}

interface Typed {
  /** What was typed of this number so far. Missing while nobody types it. */
  readonly digits?: string;
  readonly onBegin: () => void;
  readonly onEnd: () => void;
  readonly onType: (text: string) => void;
  readonly onKeyPress?: (event: TextInputKeyPressEvent) => void;
  readonly ref: Ref<TextInputInstance>;
}

interface StepperProps {
  readonly name: string;
  readonly text: string;
  readonly onStep: (step: 1 | -1) => void;
  /** While a button is held down, if that takes larger steps. */
  readonly onHeldStep?: (step: 1 | -1) => void;
  /** Back and forth instead of up and down. */
  readonly isAcross?: boolean;
  /** No earlier value can be chosen. */
  readonly isFirst?: boolean;
  /** For numbers, which can be typed too. */
  readonly typed?: Typed;
}

const KEYS: Readonly<Record<string, 1 | -1>> = { ArrowUp: 1, ArrowDown: -1 };

const Stepper = ({
  name,
  text,
  onStep,
  onHeldStep = onStep,
  isAcross = false,
  isFirst = false,
  typed,
}: StepperProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const stepByKey = (event: KeyDownEvent) => {
    const by = KEYS[event.nativeEvent.key];
    if (!by || (by < 0 && isFirst)) return;
    event.preventDefault();
    onStep(by);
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
      disabled={isFirst}
      onStep={() => onStep(-1)}
      onHeldStep={() => onHeldStep(-1)}
    />
  );
  return (
    <View onKeyDown={stepByKey} style={isAcross ? styles.across : styles.column}>
      {isAcross ? earlier : later}
      {typed ? (
        <NumberField name={name} text={text} {...typed} />
      ) : (
        <Text role={isAcross ? "status" : undefined} variant={isAcross ? "h6" : "h3"} style={styles.value}>
          {text}
        </Text>
      )}
      {isAcross ? later : earlier}
    </View>
  );
};

interface NumberFieldProps extends Typed {
  readonly name: string;
  readonly text: string;
}

const NumberField = ({ name, text, digits, onBegin, onEnd, onType, ...rest }: NumberFieldProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const numberText = useNumberText({
    value: digits ?? text,
    // After a step the field holds the whole number, which a digit replaces.
    onChangeText: (entered) => onType(digits === undefined ? entered.slice(-1) : entered),
  });
  return (
    <TextInput
      {...rest}
      aria-label={name}
      inputMode="numeric"
      // A placeholder is typed over as a whole. Selecting the old number would come too late for somebody who types fast.
      placeholder={text}
      placeholderTextColor={colors.textMuted}
      {...numberText}
      // Whoever taps begins anew, also in the field to which the digits have led by themselves. Whoever scrolls doesn't.
      onClick={onBegin}
      onFocus={() => digits ?? onBegin()}
      onBlur={() => digits === undefined || onEnd()}
      style={[styles.value, styles.field]}
    />
  );
};

interface StepButtonProps {
  readonly iconName: IconName;
  readonly accessibilityLabel: string;
  readonly disabled?: boolean;
  readonly onStep: () => void;
  readonly onHeldStep: () => void;
}

/** Milliseconds: slow enough to stop in time. */
const REPEAT_INTERVAL = 250;

const StepButton = ({ onStep, onHeldStep, ...rest }: StepButtonProps) => {
  const timer = useRef<TimerHandle>(undefined);
  const stepOn = useStable(onHeldStep);
  const stop = () => clock.clearInterval(timer.current);
  // A button that goes out of use doesn't hear that it is let go.
  useEffect(() => stop, [rest.disabled]);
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
    time: {
      maxWidth: "100%",
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      justifyContent: "center",
      gap: 8,
    },
    column: { alignSelf: "stretch", alignItems: "center", justifyContent: "space-between" },
    across: { maxWidth: "100%", flexDirection: "row", alignItems: "center" },
    value: {
      minWidth: 64,
      flexShrink: 1,
      textAlign: "center",
      fontVariant: ["tabular-nums"],
      color: colors.text,
    },
    field: {
      ...typography.h3,
      width: 64,
      minHeight: layoutMetrics.touchTarget,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
      // Only what can be typed over has the colour of what can be pressed.
      color: colors.primary,
    },
  });
