/*
 * Draws one day of the timecard: the day of the month in a circle, the weekday with a line for
 * each punch, and the hours of the day at the end. The figures come ready from the CardDay, so
 * nothing is added up here. The time zone is merely handed on to PunchLine, which needs it to show
 * clock times.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../components";
import { onDay } from "../../core/time";
import { getWeekDayByIndex } from "../../core/time/calendar";
import { t } from "../../core/translator";
import { displayHoursInHoursAndMinutesFormat } from "../rules/durations";
import type { CardDay } from "./cardDays";
import { PunchLine } from "./PunchLine";

interface Props extends CardDay {
  readonly timezone: string | null;
}

/**
 * A day without punches still gets its row, with the weekday alone beside the date. The line for
 * breaks is left out when there are none.
 */
export const DayRow = ({ day, isToday, punches, duration, breakDuration, timezone }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const date = onDay(day);
  // For other days aria-current is undefined instead of false, which leaves the attribute out.
  return (
    <View aria-current={isToday || undefined} style={styles.row}>
      <View style={[styles.date, isToday && styles.today]}>
        <Text variant="subtitle2" style={isToday && styles.todayText}>
          {date.date()}
        </Text>
      </View>
      <View style={styles.punches}>
        <Text variant="subtitle2">{getWeekDayByIndex(date.day())}</Text>
        {punches.map((punch) => (
          <PunchLine key={punch.id} {...punch} timezone={timezone} />
        ))}
        {breakDuration > 0 && (
          <Text variant="body2" style={styles.breaks}>
            {t("Unpaid breaks (%{totalBreakDuration})", {
              totalBreakDuration: displayHoursInHoursAndMinutesFormat(breakDuration),
            })}
          </Text>
        )}
      </View>
      <Text variant="subtitle1" style={styles.total}>
        {displayHoursInHoursAndMinutesFormat(duration)}
      </Text>
    </View>
  );
};

/**
 * The circle, the smallest height of the punches and the line height of the total share this size.
 * The row aligns its children at the top, so this keeps date, weekday and total level when a day
 * has no more than one line.
 */
const DATE_SIZE = 36;

/**
 * Half the size as radius makes the date a circle. Digits of equal width keep the totals of
 * different days in line.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      flexDirection: "row",
      alignItems: "flex-start",
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 10,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    date: {
      width: DATE_SIZE,
      height: DATE_SIZE,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: DATE_SIZE / 2,
      backgroundColor: colors.gray100,
    },
    today: { backgroundColor: colors.blue50 },
    todayText: { color: colors.primary },
    punches: { flex: 1, minHeight: DATE_SIZE, justifyContent: "center", gap: 2 },
    breaks: { color: colors.textMuted },
    total: { minHeight: DATE_SIZE, lineHeight: DATE_SIZE, fontVariant: ["tabular-nums"] },
  });
