/*
 * Turns a finished punch or break into labelled cells laid out in rows. The action picks the rows:
 * its own time, and for an ending also the start and the length. The break figures come from the
 * shift, the punches read for it and the latest punch together, while start times come from the
 * latest punch alone. Both ends of a shift or of a single break are cut to whole minutes before
 * they are subtracted, so the length agrees with the times shown beside it.
 */
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../components";
import { formatNumericDay, fromSeconds, inTextLanguage, roundDownToStartOfMinute } from "../../core/time";
import { t } from "../../core/translator";
import type { Success } from "../home/usePopups";
import { useClockPunchesForShift } from "../records/useClockPunchesForShift";
import { describeBreakTimeLeft, formatMinsToHrsMins, getBreaksInfo } from "../rules/breaks";
import { getFormattedDurationHoursMinutes } from "../rules/durations";
import { getLatestShiftActivity } from "../rules/punchState";
import type { PunchWithBreaks } from "../rules/types";

interface Props extends Pick<Success, "type" | "clockTimestamp" | "currentShift"> {
  readonly latestPunch: PunchWithBreaks | null | undefined;
  readonly allowBreaks: boolean;
}

/** Cuts off the seconds, as people see and count whole minutes. */
const minuteOf = (seconds: number) => roundDownToStartOfMinute(fromSeconds(seconds));
const formatTime = (seconds: number) => {
  const time = minuteOf(seconds);
  return `${formatNumericDay(time, "MM/DD/YY")} ${inTextLanguage(time).format("h:mm A")}`;
};

interface Cell {
  readonly label: string;
  readonly value: string;
  readonly isWarning?: boolean;
}

/** Damaged rows may have a start that no calendar reaches. */
const isTime = (seconds: number | null | undefined): seconds is number =>
  Boolean(seconds) && fromSeconds(seconds ?? 0).isValid();

const time = (label: string, seconds: number | null | undefined): Cell => ({
  label,
  value: isTime(seconds) ? formatTime(seconds) : t("no start time"),
});

/** The times of a punch or break, and how long it was. */
export const SuccessModalContent = ({
  type,
  clockTimestamp,
  currentShift,
  latestPunch,
  allowBreaks,
}: Props) => {
  const punches = useClockPunchesForShift(currentShift?.id);
  const breaks = getBreaksInfo(currentShift, punches, latestPunch, clockTimestamp);
  const breakLeft = allowBreaks ? describeBreakTimeLeft(breaks) : null;

  // Each inner array is a row and each entry a column. A null keeps its column empty, so that the
  // cell beside it stays at half the width.
  const getRows = (): readonly (readonly (Cell | null)[])[] => {
    switch (type) {
      case "CLOCK_IN":
        return [[time(t("Clock In Time:"), clockTimestamp)]];
      case "BREAK_IN":
        return [[time(t("Break Start Time:"), clockTimestamp)], [breakLeft]];
      case "CLOCK_OUT": {
        // Without a known clock-in the clock-out stands in for it, which gives zero minutes
        // instead of a gap.
        const start = latestPunch?.clockInTimestamp ?? clockTimestamp;
        // In at 9:00:50 and out at 9:10:10 counts from 9:00 to 9:10, so 10 minutes, although only
        // 9:20 have passed. A start after the end counts as zero.
        const worked = isTime(start)
          ? formatMinsToHrsMins(Math.max(0, minuteOf(clockTimestamp).diff(minuteOf(start), "minute")))
              .formattedTime
          : t("Not available");
        const taken =
          allowBreaks && breaks.allBreaksForShift.length > 0
            ? { label: t("Break Duration:"), value: breaks.breakTimeUsed.formattedTime }
            : null;
        return [
          [{ label: t("Hours Worked:"), value: worked }, null],
          [time(t("Clock In Time:"), start), time(t("Clock Out Time:"), clockTimestamp)],
          [taken, breakLeft],
        ];
      }
      case "BREAK_OUT": {
        // With no start, the first cell says so and the length falls back to its own text, while
        // the end is still shown.
        const start = getLatestShiftActivity(latestPunch?.shiftActivities)?.startTimestamp;
        // The helper takes seconds, but both ends are already cut: 12:00:50 to 12:31:10 gives
        // 1860, which is 31 minutes.
        const length = isTime(start)
          ? getFormattedDurationHoursMinutes(minuteOf(clockTimestamp).diff(minuteOf(start), "second"))
          : t("no break length");
        return [
          [time(t("Break Start Time:"), start), time(t("Break End Time:"), clockTimestamp)],
          [allowBreaks ? { label: t("Break Duration:"), value: length } : null, breakLeft],
        ];
      }
    }
  };
  // Rows of nothing but nulls are dropped, since an empty one would still add its gap. That
  // happens to the second row of BREAK_IN when breaks are not allowed.
  return (
    <View style={styles.rows}>
      {getRows()
        .filter((row) => row.some((cell) => cell !== null))
        .map((row, index) => (
          <View key={index} style={styles.row}>
            {row.map((cell, column) => (
              <View key={column} style={styles.cell}>
                {cell && <LabelledValue {...cell} />}
              </View>
            ))}
          </View>
        ))}
    </View>
  );
};

const LabelledValue = ({ label, value, isWarning = false }: Cell) => {
  const { colors } = useAppTheme();
  return (
    <>
      <Text variant="body2" style={{ color: isWarning ? colors.error : colors.textMuted }}>
        {label}
      </Text>
      <Text variant="subtitle1" style={isWarning && { color: colors.error }}>
        {value}
      </Text>
    </>
  );
};

const styles = StyleSheet.create({
  rows: { gap: 8 },
  row: { flexDirection: "row", gap: 16 },
  cell: { flex: 1 },
});
