import { type ReactNode, useEffect, useMemo, useRef, useState } from "react";
import { FlatList, type StyleProp, View, type ViewStyle } from "react-native";
import type { DateTime } from "../../core/time";
import { calculateMonths } from "../../core/time/calendar";
import { useStable } from "../useStable";
import {
  type DateRepetition,
  type InvalidPress,
  type Limits,
  calculateCurrentMonthIndex,
  generateDayHeaders,
  getMonthId,
  handleDatePress,
} from "./helpers";
import { Month } from "./Month";
import { moveFocusByDay } from "./moveFocusByDay";
import { MONTH_HEIGHT, MONTH_TITLE_HEIGHT, WEEK_HEIGHT, WEEK_TITLE_HEIGHT } from "./sizes";

interface Props extends Limits {
  /** The choice, which lives with the screen. */
  readonly startDate?: DateTime | null;
  readonly endDate?: DateTime | null;
  /** [day] for a single day; else [start, end], where the end may still be missing. */
  readonly onChange: (days: readonly (DateTime | undefined)[]) => void;
  readonly isSingleDayPicker?: boolean;
  /** People came to change the end, so a tap after the start leaves that alone. */
  readonly keepsStart?: boolean;
  /** A day that may not be chosen was pressed. Neither flag: its weekday is not among those that repeat. */
  readonly onInvalidPress?: (reason: InvalidPress) => void;
  readonly repetition?: DateRepetition;
  /** Keeps the start in sight, also when it changes, and its month's title with it. */
  readonly autoScrollOnSelect?: boolean;
  /** Drawn above the first month. */
  readonly subHeader?: ReactNode;
  readonly monthContainerStyle?: StyleProp<ViewStyle>;
  readonly style?: StyleProp<ViewStyle>;
}

/** A list of months in which people choose one day, or a start and an end. */
export const DateRangePicker = ({
  startDate,
  endDate,
  onChange,
  maxStartDate,
  maxEndDate,
  isSingleDayPicker = false,
  keepsStart,
  invalidTimestamps,
  onInvalidPress,
  repetition,
  autoScrollOnSelect = false,
  subHeader,
  monthContainerStyle,
  style,
}: Props) => {
  const list = useRef<FlatList>(null);
  const firstDay = maxStartDate.format("YYYY-MM-DD");
  const lastDay = maxEndDate.format("YYYY-MM-DD");
  // The limits are often made anew for each drawing.
  // oxlint-disable-next-line react/exhaustive-deps
  const months = useMemo(() => calculateMonths(maxStartDate, maxEndDate), [firstDay, lastDay]);
  const [dayHeaders] = useState(generateDayHeaders);
  const [headerHeight, setHeaderHeight] = useState(0);

  const getIndex = () => Math.min(calculateCurrentMonthIndex(startDate, maxStartDate), months.length - 1);
  const [initialIndex] = useState(getIndex);

  // The list goes to its first month before it knows what stands above.
  const isPlaced = useRef(initialIndex === 0);
  useEffect(() => {
    if (isPlaced.current || headerHeight === 0) return;
    isPlaced.current = true;
    const offset = headerHeight + initialIndex * MONTH_HEIGHT;
    list.current?.scrollToOffset({ offset, animated: false });
  }, [headerHeight, initialIndex]);

  // Stable, so that a tap doesn't draw every month anew.
  const press = useStable((day: DateTime) =>
    isSingleDayPicker ? onChange([day]) : handleDatePress(day, startDate, endDate, onChange, keepsStart),
  );
  const pressInvalid = useStable((reason: InvalidPress) => onInvalidPress?.(reason));

  const index = getIndex();
  const day = startDate?.date();
  const row = months[index]?.weeks.findIndex((week) => week.some((cell) => cell === day)) ?? -1;
  const wasShown = useRef(false);
  useEffect(() => {
    if (autoScrollOnSelect && row >= 0) {
      const top = MONTH_TITLE_HEIGHT + WEEK_TITLE_HEIGHT + row * WEEK_HEIGHT;
      // Two weeks before it stay in sight.
      const offset = headerHeight + index * MONTH_HEIGHT + top - 2 * WEEK_HEIGHT;
      list.current?.scrollToOffset({ offset, animated: wasShown.current });
    }
    wasShown.current = true;
  }, [autoScrollOnSelect, headerHeight, index, row, day]);

  return (
    <FlatList
      ref={list}
      testID="date-range-picker"
      data={months}
      keyExtractor={getMonthId}
      extraData={[startDate, endDate, invalidTimestamps, repetition]}
      initialScrollIndex={initialIndex}
      initialNumToRender={2}
      windowSize={5}
      getItemLayout={(_, at) => ({
        length: MONTH_HEIGHT,
        offset: headerHeight + at * MONTH_HEIGHT,
        index: at,
      })}
      onKeyDown={moveFocusByDay}
      ListHeaderComponent={
        <View onLayout={({ nativeEvent }) => setHeaderHeight(nativeEvent.layout.height)}>{subHeader}</View>
      }
      renderItem={({ item }) => (
        <View style={monthContainerStyle}>
          <Month
            month={item}
            dayHeaders={dayHeaders}
            keepsTitle={autoScrollOnSelect}
            startDate={startDate}
            endDate={endDate}
            maxStartDate={maxStartDate}
            maxEndDate={maxEndDate}
            invalidTimestamps={invalidTimestamps}
            repetition={repetition}
            onPress={press}
            onInvalidPress={pressInvalid}
            style={style}
          />
        </View>
      )}
      style={[LIST, autoScrollOnSelect && BELOW_TITLE]}
    />
  );
};

const LIST = { flex: 1 } as const;
/** A day that the arrow keys lead to doesn't stop behind the title. */
const BELOW_TITLE = { scrollPaddingTop: MONTH_TITLE_HEIGHT + WEEK_TITLE_HEIGHT } as ViewStyle;
