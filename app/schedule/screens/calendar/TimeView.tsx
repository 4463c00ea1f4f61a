/*
 * Lists the day's shifts by start, with the completed ones behind a button and a line at the
 * current time. The model splits the shifts into two sections, and this view turns them into keyed
 * rows for ShiftRows. Whether the completed ones are open is local state.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, useAppTheme } from "../../../components";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { ShiftSummaryCard, ShiftSummaryCardDetails } from "../../components/ShiftSummaryCard";
import { buildTimeViewSections } from "../../model/calendar";
import { isTimestampToday } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import { getAssignee } from "./assignee";
import { type GroupedViewProps, ShiftRows } from "./ShiftRows";

const DETAILS = {
  [ShiftSummaryCardDetails.Role]: true,
  [ShiftSummaryCardDetails.Stations]: true,
  [ShiftSummaryCardDetails.Assignee]: true,
};

/** The shifts by their start. Those that have ended today open at a tap. */
export const TimeView = ({ calendarViewShifts: shifts, onCardPress, ...list }: GroupedViewProps) => {
  const [showCompleted, setShowCompleted] = useState(false);
  // Read once per render, so the split and the divider agree on the time.
  const now = nowInSeconds();
  const isToday = shifts[0] !== undefined && isTimestampToday(shifts[0].startTimestamp);
  // Both sections must come with one entry in data even when it holds no shifts, or the
  // destructuring below throws.
  const [ended, rest] = buildTimeViewSections(shifts, isToday, now);
  const [{ shifts: completed }] = ended.data;
  const [{ shifts: others }] = rest.data;
  // Finds the first shift to come whose predecessor has begun, which relies on ascending starts.
  // With now at 1000 and starts of 800, 900 and 1100, it is the last. The first shift is compared
  // with now itself, so a day that is still wholly ahead gets no line.
  const next = shifts.find(
    ({ startTimestamp }, index) => startTimestamp > now && (shifts[index - 1]?.startTimestamp ?? now) < now,
  );

  const draw = (shift: FormattedShift) => (
    <View key={shift.id} style={styles.row}>
      {shift === next && <CurrentTimeDivider />}
      <ShiftSummaryCard
        shift={shift}
        detailsToShow={DETAILS}
        assignee={getAssignee(shift)}
        onPress={() => onCardPress(shift, shifts)}
      />
    </View>
  );
  // This button is a row too. When every shift is completed and hidden, it keeps the rows from
  // being empty, so ShiftRows doesn't report a day without shifts.
  const toggle = (
    <Button
      key="completed"
      type="blueLight"
      aria-expanded={showCompleted}
      onPress={() => setShowCompleted(!showCompleted)}
    >
      {t("show completed shifts")}
    </Button>
  );
  return (
    <ShiftRows
      {...list}
      rows={[
        ...(completed.length > 0 ? [toggle] : []),
        ...(showCompleted ? completed.map(draw) : []),
        ...others.map(draw),
      ]}
    />
  );
};

/** The line between shifts that have begun and those still to come. */
const CurrentTimeDivider = () => {
  const { colors } = useAppTheme();
  const color = { backgroundColor: colors.pink500 };
  return (
    <View testID="current-time" style={styles.divider}>
      <View style={[styles.dot, color]} />
      <View style={[styles.line, color]} />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { gap: 8 },
  divider: { flexDirection: "row", alignItems: "center" },
  dot: { width: 8, height: 8, borderRadius: 4 },
  line: { flex: 1, height: 2 },
});
