import { memo } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import type { DateTime } from "../../core/time";
import type { CalendarMonth } from "../../core/time/calendar";
import { Heading, Text } from "../Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { Day, type DayProps } from "./Day";
import { checkDay, getMonthId } from "./helpers";
import { MONTH_HEIGHT, MONTH_TITLE_HEIGHT, WEEK_HEIGHT, WEEK_TITLE_HEIGHT } from "./sizes";

interface Props extends Omit<DayProps, "date" | "isTabStop" | "testID"> {
  readonly month: CalendarMonth;
  readonly dayHeaders: readonly string[];
  /** Its title and weekdays stay in sight while some of its weeks are. */
  readonly keepsTitle?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** The Tab key stops once in each month: at what is chosen there, else at the first day that can be. */
const findTabStop = ({ month: { month }, startDate, ...limits }: Props): number => {
  if (startDate?.isSame(month, "month")) return startDate.date();
  const days = Array.from({ length: month.daysInMonth() }, (_, index) => index + 1);
  const isFree = (day: number) => {
    const { isInvalidDate, isOutOfRange } = checkDay(month.date(day), limits);
    return !isInvalidDate && !isOutOfRange;
  };
  return days.find(isFree) ?? 1;
};

const MonthBox = (props: Props) => {
  const { month, dayHeaders, keepsTitle = false, style, ...day } = props;
  const styles = useDynamicStyleSheet(sheet);
  const id = getMonthId(month);
  const tabStop = findTabStop(props);
  return (
    <View testID={id} style={[styles.month, style]}>
      <View style={keepsTitle && styles.kept}>
        <Heading level={2} variant="subtitle1" testID={`month-title-${id.slice(6)}`} style={styles.title}>
          {month.month.format("MMMM YYYY")}
        </Heading>
        <View aria-hidden style={styles.week}>
          {dayHeaders.map((header) => (
            <Text key={header} variant="caption" style={styles.header}>
              {header}
            </Text>
          ))}
        </View>
      </View>
      {month.weeks.map((week, row) => (
        <View key={row} style={styles.week}>
          {week.map((cell, column) =>
            cell === "" ? (
              <View key={column} style={styles.blank} />
            ) : (
              <Day
                key={column}
                {...day}
                date={month.month.date(cell)}
                isTabStop={cell === tabStop}
                testID={`${id}-day-${cell}`}
              />
            ),
          )}
        </View>
      ))}
    </View>
  );
};

/** The day as this month shows it: all days before the month look the same there, and so do all after it. */
const seenFrom = (month: DateTime, day: DateTime | null | undefined): number | undefined => {
  if (!day) return undefined;
  if (day.isSame(month, "month")) return day.date();
  return day.isBefore(month) ? 0 : 99;
};

const areSameDays = (a: readonly unknown[] = [], b: readonly unknown[] = []) => String(a) === String(b);

/** A tap draws only the months anew that look different afterwards. */
const arePropsEqual = (before: Props, after: Props): boolean => {
  const { month } = after.month;
  const look = ({ startDate, endDate, repetition }: Props) =>
    [
      seenFrom(month, startDate),
      seenFrom(month, endDate),
      // The weeks of a repetition count from the start, also when that lies in another month.
      repetition && [startDate?.format("YYYY-MM-DD"), repetition.frequency, ...repetition.days],
    ].join();
  return (
    look(before) === look(after) &&
    before.month === after.month &&
    before.dayHeaders === after.dayHeaders &&
    before.maxStartDate.isSame(after.maxStartDate, "day") &&
    before.maxEndDate.isSame(after.maxEndDate, "day") &&
    areSameDays(before.invalidTimestamps, after.invalidTimestamps) &&
    before.onPress === after.onPress &&
    before.onInvalidPress === after.onInvalidPress &&
    before.style === after.style
  );
};

export const Month = memo(MonthBox, arePropsEqual);

/** Only browsers know this position. */
const STICKY = (
  typeof document === "undefined" ? {} : { position: "sticky", top: 0, zIndex: 1 }
) as ViewStyle;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    month: { height: MONTH_HEIGHT },
    kept: { ...STICKY, backgroundColor: colors.background },
    title: {
      height: MONTH_TITLE_HEIGHT,
      paddingTop: layoutMetrics.padding.lg,
      paddingLeft: layoutMetrics.padding.med,
    },
    week: { flexDirection: "row" },
    header: { flex: 1, height: WEEK_TITLE_HEIGHT, textAlign: "center", color: colors.textMuted },
    blank: { flex: 1, height: WEEK_HEIGHT },
  });
