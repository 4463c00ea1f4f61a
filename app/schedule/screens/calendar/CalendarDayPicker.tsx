/*
 * Draws a title, seven days and the ways to move between them, while the selected day itself
 * belongs to the parent. Arrows, swipes and taps end in `onChange` or `onLimitReached`; the week
 * changes only when the parent passes a new `selectedDay`, from which the component derives it.
 * The last week shown is remembered merely to know from which side the next one slides in.
 */
import { type ReactNode, useRef, useState } from "react";
import { type GestureResponderEvent, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Button,
  FOCUS_RING_INSIDE,
  Heading,
  IconButton,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";
import { motion } from "../../../components/theme/motion";
import { type DateTime, fromSeconds } from "../../../core/time";
import { startOfWeek, type WeekdayNumber } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { NUM_DAYS_IN_WEEK } from "../../constants";
import {
  formatTimestamp,
  getDayTimestamp,
  getStartOfDayTimestamp,
  SCHEDULE_FORMATS,
} from "../../model/dates";

interface Props {
  readonly selectedDay: number;
  readonly weekStartsOn: WeekdayNumber;
  readonly range: {
    /** The last day that can be chosen. Without one there is no limit. */
    readonly end?: number | null;
  };
  readonly onChange: (dayTimestamp: number) => void;
  /** Called when somebody wants to go beyond the range. */
  readonly onLimitReached: () => void;
  /** Shown at the end of the title. */
  readonly actions?: ReactNode;
}

/** The week on screen, and the side from which it has come. */
interface Shown {
  readonly start: number;
  /**
   * Missing for the week with which the picker opens, which therefore doesn't slide.
   */
  readonly comesFrom?: "left" | "right";
}

/** A week of days. Arrows and swipes lead to the weeks around it; a tap chooses a day. */
export const CalendarDayPicker = ({
  selectedDay,
  weekStartsOn,
  range: { end },
  onChange,
  onLimitReached,
  actions,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const week = startOfWeek(fromSeconds(selectedDay), weekStartsOn);
  const start = week.unix();
  const [shown, setShown] = useState<Shown>({ start });
  // Setting state while rendering makes React render again at once, before the old state is
  // painted. The condition is false the second time, so it ends there. The week's view has its
  // start as key, so a new week is a new view and its animation runs.
  if (shown.start !== start) setShown({ start, comesFrom: start > shown.start ? "right" : "left" });

  // The last day itself still counts as within the range. `null` and undefined both mean no limit.
  const isBeyond = (day: number) => end != null && day > end;
  /** Leads to the same weekday, or to the last day that can be chosen. */
  const turn = (weeks: 1 | -1): void => {
    // Adds calendar days instead of seconds, as a week with a clock change isn't 168 hours long.
    const inWeeks = (day: DateTime) =>
      day
        .add(weeks * NUM_DAYS_IN_WEEK, "day")
        .startOf("day")
        .unix();
    // Looks at the first day of the next week: if even that is too late, no day there could be
    // chosen.
    if (weeks > 0 && isBeyond(inWeeks(week))) return onLimitReached();
    // Stops at the last day if only part of the week is open. From a Friday, with the end on the
    // next Wednesday, the arrow leads to that Wednesday.
    onChange(Math.min(inWeeks(fromSeconds(selectedDay)), end ?? Infinity));
  };
  const choose = (day: number): void => (isBeyond(day) ? onLimitReached() : onChange(day));
  const swipe = useSwipe(turn);

  const today = getStartOfDayTimestamp();
  const selected = getDayTimestamp(selectedDay);
  // Going to the start of each day keeps the values comparable with `selected` and `today`, which
  // are matched as plain numbers.
  const days = Array.from({ length: NUM_DAYS_IN_WEEK }, (_, index) =>
    week.add(index, "day").startOf("day").unix(),
  );
  return (
    <View>
      <View style={styles.title}>
        <IconButton
          iconName="chevron-left"
          accessibilityLabel={t("Previous week")}
          onPress={() => turn(-1)}
        />
        <Heading level={2} variant="subtitle1" aria-live="polite">
          {formatTimestamp(selectedDay, SCHEDULE_FORMATS.MONTH)}
        </Heading>
        <IconButton iconName="chevron-right" accessibilityLabel={t("Next week")} onPress={() => turn(1)} />
        <View style={styles.actions}>
          {selected !== today && (
            <Button asLink onPress={() => onChange(today)}>
              {t("Today")}
            </Button>
          )}
          {actions}
        </View>
      </View>
      <View {...swipe} style={styles.window}>
        <View key={start} style={[styles.week, shown.comesFrom && COMING[shown.comesFrom]]}>
          {days.map((day) => {
            const isSelected = day === selected;
            const isToday = day === today;
            return (
              <Touchable
                key={day}
                aria-label={formatTimestamp(day, SCHEDULE_FORMATS.LONG_DAY)}
                aria-pressed={isSelected}
                aria-current={isToday ? "date" : undefined}
                onPress={() => choose(day)}
                style={styles.day}
              >
                <Text variant="caption" style={isBeyond(day) && styles.beyond}>
                  {formatTimestamp(day, SCHEDULE_FORMATS.WEEKDAY)}
                </Text>
                <View style={[styles.circle, isToday && styles.today, isSelected && styles.selected]}>
                  <Text
                    variant="subtitle1"
                    style={[isBeyond(day) && styles.beyond, isSelected && styles.selectedText]}
                  >
                    {fromSeconds(day).date()}
                  </Text>
                </View>
              </Touchable>
            );
          })}
        </View>
      </View>
    </View>
  );
};

/** How far a finger has to move for a swipe, in points. */
const LEAST_SWIPE = 48;

/**
 * Takes `changedTouches`, since a finger that has just been lifted is no longer among the current
 * touches. An empty list gives zeros.
 */
const placeOf = ({ nativeEvent: { changedTouches } }: GestureResponderEvent) => {
  const { identifier = 0, pageX = 0, pageY = 0 } = changedTouches[0] ?? {};
  return { identifier, pageX, pageY };
};

const useSwipe = (turn: (weeks: 1 | -1) => void) => {
  // A ref, because the start has to outlast renders but shouldn't cause one.
  const start = useRef({ identifier: 0, pageX: 0, pageY: 0 });
  return {
    onTouchStart: (event: GestureResponderEvent) => void (start.current = placeOf(event)),
    onTouchEnd: (event: GestureResponderEvent) => {
      const { identifier, pageX, pageY } = placeOf(event);
      // Another finger may rest on the week.
      if (identifier !== start.current.identifier) return;
      const way = pageX - start.current.pageX;
      // The way must be long enough and more sideways than up or down. 60 points to the left and
      // 20 down turn to the next week; 60 across and 70 down do nothing here.
      const isSwipe = Math.abs(way) >= LEAST_SWIPE && Math.abs(way) > Math.abs(pageY - start.current.pageY);
      if (isSwipe) turn(way < 0 ? 1 : -1);
    },
  };
};

/** A browser would go back by the same movement. Upwards and downwards, the page still scrolls. */
const TURNS_SIDEWAYS: object = { touchAction: "pan-y pinch-zoom" };

/**
 * Starts the week outside the window, by its full width, and lets it slide into place.
 */
const comingFrom = (translateX: string) =>
  motion({
    animationKeyframes: { from: { transform: [{ translateX }] }, to: { transform: [{ translateX: "0%" }] } },
    animationDuration: "200ms",
    animationTimingFunction: "ease-out",
  });
const COMING = { left: comingFrom("-100%"), right: comingFrom("100%") };

/**
 * The circle has a transparent border from the start, so the ring for today changes its colour and
 * not its size. `window` cuts off the part of a week that is still outside while it slides in.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    title: { flexDirection: "row", alignItems: "center", marginHorizontal: -12 },
    actions: { flex: 1, flexDirection: "row", alignItems: "center", justifyContent: "flex-end" },
    window: { overflow: "hidden", ...TURNS_SIDEWAYS },
    week: { flexDirection: "row" },
    day: {
      flex: 1,
      minHeight: 64,
      alignItems: "center",
      justifyContent: "center",
      gap: 4,
      ...FOCUS_RING_INSIDE,
    },
    circle: {
      width: 36,
      height: 36,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 2,
      borderColor: "transparent",
      borderRadius: 18,
    },
    today: { borderColor: colors.primary },
    selected: { borderColor: colors.primary, backgroundColor: colors.primary },
    selectedText: { color: colors.surface },
    beyond: { color: colors.textMuted },
  });
