import { memo } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import type { DateTime } from "../../core/time";
import { Text } from "../Text";
import { type AppTheme, FOCUS_RING_INSIDE, layoutMetrics, useDynamicStyleSheet } from "../theme";
import {
  type DateRepetition,
  type InvalidPress,
  type Limits,
  REPETITION_WEEK_STARTS_ON as weekStartsOn,
  checkDay,
  isDayInRepetition,
} from "./helpers";
import { WEEK_HEIGHT } from "./sizes";

export interface DayProps extends Limits {
  readonly date: DateTime;
  readonly startDate?: DateTime | null;
  readonly endDate?: DateTime | null;
  readonly repetition?: DateRepetition;
  /** Whether the Tab key stops at this day. The arrow keys lead to the others. */
  readonly isTabStop: boolean;
  readonly onPress: (day: DateTime) => void;
  readonly onInvalidPress?: (reason: InvalidPress) => void;
  readonly testID: string;
}

const getLook = ({ date, startDate, endDate, repetition, ...limits }: DayProps) => {
  const reason = checkDay(date, limits);
  const isStart = date.isSame(startDate ?? null, "day");
  const isEnd = date.isSame(endDate ?? null, "day");
  const hasBand = startDate && endDate && !startDate.isSame(endDate, "day");
  const isOnWeekday = !repetition || isDayInRepetition({ day: date, repetition, weekStartsOn });
  const canBeChosen = !reason.isInvalidDate && !reason.isOutOfRange && isOnWeekday;
  return {
    reason,
    canBeChosen,
    isChosen: isStart || isEnd,
    repeats:
      repetition !== undefined &&
      canBeChosen &&
      isDayInRepetition({ day: date, repetition, startDate, weekStartsOn }),
    bandBefore: hasBand && (isEnd || (date.isAfter(startDate, "day") && date.isBefore(endDate, "day"))),
    bandAfter: hasBand && (isStart || (date.isAfter(startDate, "day") && date.isBefore(endDate, "day"))),
  };
};

const DayCell = (props: DayProps) => {
  const { date, startDate, isTabStop, onPress, onInvalidPress, testID } = props;
  const styles = useDynamicStyleSheet(sheet);
  const { reason, canBeChosen, isChosen, repeats, bandBefore, bandAfter } = getLook(props);
  return (
    <View style={styles.cell}>
      {bandBefore && <View style={[styles.band, styles.before]} />}
      {bandAfter && <View style={[styles.band, styles.after]} />}
      <Pressable
        role="button"
        aria-label={date.format("dddd, MMMM D, YYYY")}
        aria-pressed={isChosen}
        aria-disabled={!canBeChosen}
        tabIndex={isTabStop ? 0 : -1}
        testID={testID}
        onPress={() => (canBeChosen ? onPress(date) : onInvalidPress?.(reason))}
        style={({ pressed }) => [
          styles.circle,
          repeats && (startDate ? styles.repeated : styles.repeatable),
          pressed && styles.pressed,
          isChosen && styles.chosen,
        ]}
      >
        <Text style={[!canBeChosen && styles.unavailable, isChosen && styles.chosenText]}>{date.date()}</Text>
      </Pressable>
    </View>
  );
};

export const Day = memo(DayCell);

const sheet = ({ dark, colors }: AppTheme) => {
  const range = dark ? colors.blue200 : colors.blue50;
  return StyleSheet.create({
    cell: { flex: 1, height: WEEK_HEIGHT, alignItems: "center", justifyContent: "center" },
    band: { position: "absolute", top: 2, bottom: 2, backgroundColor: range },
    before: { left: 0, right: "50%" },
    after: { left: "50%", right: 0 },
    circle: {
      width: WEEK_HEIGHT,
      maxWidth: "100%",
      height: WEEK_HEIGHT,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: "transparent",
      borderRadius: WEEK_HEIGHT / 2,
      ...FOCUS_RING_INSIDE,
    },
    repeatable: { borderColor: colors.blue500 },
    repeated: { borderColor: range, backgroundColor: range },
    pressed: { backgroundColor: range },
    chosen: {
      borderColor: colors.accent,
      backgroundColor: colors.blue500,
      outlineOffset: -5,
      outlineColor: colors.white1,
    },
    chosenText: { fontWeight: "600", color: colors.white1 },
    unavailable: {
      fontSize: layoutMetrics.font.size.content,
      textDecorationLine: "line-through",
      color: colors.gray500,
    },
  });
};
