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
import { changeHalfOfDay, moveToDay, shiftTime } from "./shiftTime";
import { hasLetter, limitToShownDay, readTypedTime, setTypedTime, type TypedTime } from "./typedTime";
import { useNextDay } from "./useNextDay";

interface Props {
  readonly date: DateTime;
  readonly onDateChange: (date: DateTime) => void;
  readonly mode: "time" | "datetime";
  /** The earliest time that the owner accepts. Earlier days are not offered. */
  readonly startDate?: DateTime;
  /** The latest time that the owner accepts. What somebody types may then lie on any day from the start date on. */
  readonly endDate?: DateTime;
  /**
   * When it most likely was. The chosen day is another one than at first, or null. Without likely dates, the time that is
   * nearest to `date` is meant by what somebody types.
   */
  readonly findLikelyDates?: (chosenDay: DateTime | null) => readonly DateTime[];
  /** Something is planned for that time, so one before `startDate` is meant on the next day. */
  readonly isPlanned?: boolean;
}

/**
 * Chooses a time of day, or a day and a time. Its numbers can be typed, or changed in steps that need no aiming. Held, they
 * go on and get larger.
 */
export const DateTimePicker = ({
  date,
  onDateChange,
  mode,
  startDate,
  endDate,
  findLikelyDates,
  isPlanned = false,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const hourField = useRef<TextInputInstance>(null);
  const minuteField = useRef<TextInputInstance>(null);
  const [typing, setTyping] = useState<Typing | null>(null);
  const [begun] = useState(date);
  // From before the first digit, also for whoever corrects the time later. A step of the day or the hour ends it, and so does
  // the letter of a half of the day: what is typed next is near to what was chosen with it.
  const [beforeTyping, setBeforeTyping] = useState<DateTime | null>(null);
  // In steps. A day to which only a typed time has led isn't kept when that is corrected.
  const [chosenDay, setChosenDay] = useState<DateTime | null>(null);
  // The day that was shown when somebody typed a time, which may have led to the evening before.
  const [typedOn, setTypedOn] = useState<DateTime | null>(null);
  const isDayFree = mode === "datetime" && !startDate;
  const shownDay = isDayFree && typedOn?.subtract(1, "day").isSame(date, "day") ? typedOn : date;
  const { moveToMeantDay, stepDay } = useNextDay({ date, begun, startDate, isPlanned });
  const endTyping = () => setTyping(null);
  // Each digit has all of them read anew: "13" is an hour, but "130" is 1:30.
  const type = (text: string) => {
    const over = typing?.over ?? {
      date,
      near: beforeTyping ?? date,
      onDateChange: (time) => onDateChange(moveToMeantDay(time)),
    };
    const typed = readTypedTime(text);
    (typed.minute === undefined ? hourField : minuteField).current?.focus();
    setTyping({ ...typed, over });
    setTypedOn(shownDay);
    const { near } = over;
    setBeforeTyping(hasLetter(typed) ? null : near);
    // Whoever has stepped to an hour that is still to come has yet to find the day.
    const isHourChosen = near.hour() !== begun.hour() && !endDate?.isBefore(near);
    const known = {
      startDate,
      endDate,
      likelyDates: isHourChosen ? [] : findLikelyDates?.(chosenDay),
      near,
      chosenDay,
      ...(isDayFree && limitToShownDay(shownDay, chosenDay !== null)),
    };
    over.onDateChange(setTypedTime(over.date, typed, known));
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
  // Digits that are typed after a step are written over the new time.
  const stepTo = (time: DateTime, before: DateTime | null = null) => {
    endTyping();
    setBeforeTyping(before);
    onDateChange(time);
  };
  const stepToDay = (time: DateTime) => {
    setChosenDay(time.isSame(begun, "day") ? null : time);
    setTypedOn(null);
    stepTo(time);
  };
  return (
    <View style={styles.picker}>
      {mode === "datetime" && (
        <Stepper
          isAcross
          name={t("Day")}
          text={date.format("ddd, MMM D, YYYY")}
          isFirst={startDate && !date.isAfter(startDate, "day")}
          onStep={(step) => stepToDay(stepDay(step))}
          onHeldStep={(step) => stepToDay(keepFrom(startDate, date.add(step, "week")))}
        />
      )}
      {/* Tells screen readers the new time after a step, which the fields don't. */}
      <HeardText role="status">{date.format("h:mm A")}</HeardText>
      <View style={styles.time}>
        <Stepper
          name={t("Hour")}
          text={date.format("h")}
          onStep={(step) => stepTo(shiftTime(date, step * 60))}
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
          onStep={(step) => stepTo(shiftTime(date, step), beforeTyping)}
          onHeldStep={(step) => stepTo(shiftTime(date, stepToRoundMinute(date.minute(), step)), beforeTyping)}
          typed={{
            digits: typing?.minute,
            onBegin: () => setTyping({ hour: ":", minute: "" }),
            onEnd: endTyping,
            onType: typeMinute,
            onKeyPress: goBackToHour,
            ref: minuteField,
          }}
        />
        <Stepper
          name={t("AM or PM")}
          text={date.format("A")}
          onStep={() => stepTo(moveToMeantDay(moveToDay(changeHalfOfDay(date), shownDay)))}
        />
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

interface Typing extends TypedTime {
  /**
   * From before the first digit: all are written over that, since "1" may be on its way to "11". So is what the owner moves
   * along with this time.
   */
  readonly over?: Pick<Props, "date" | "onDateChange"> & { readonly near: DateTime };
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
