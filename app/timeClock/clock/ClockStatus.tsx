/*
 * Turns the latest punch into status lines: none without a punch, the last clock-out for a person
 * who isn't clocked in, and otherwise the time on break or at work, followed by the break time
 * left. Durations are worked out from the present time while rendering, so they move on only when
 * the component renders again. Line draws each label with its value and picks its layout by the
 * orientation.
 */
import { StyleSheet, View } from "react-native";
import { Orientation, Text, useAppTheme, useDimensions } from "../../components";
import { fromSeconds, inTextLanguage, nowInSeconds } from "../../core/time";
import { formatDayAndTime } from "../../core/time/dayAndTime";
import { t } from "../../core/translator";
import { useClockPunchesForShift } from "../records/useClockPunchesForShift";
import { describeBreakTimeLeft, getBreaksInfo } from "../rules/breaks";
import { getFormattedDurationHrsMinsShort } from "../rules/durations";
import { getLatestShiftActivity, isClockedIn, isOnBreak } from "../rules/punchState";
import type { ClockedPerson, ScheduleShift } from "../rules/types";

interface Props {
  readonly person: ClockedPerson;
  readonly currentShift: ScheduleShift | undefined;
  readonly allowBreaks: boolean;
}

/** How long the person has been at work, on a break or gone, and how much break time is left. */
export const ClockStatus = ({ person, currentShift, allowBreaks }: Props) => {
  const { latestClockPunch: punch } = person;
  // Has to stand above the early returns, because React needs the same hooks in each render.
  // Without a current shift the id is undefined.
  const punches = useClockPunchesForShift(currentShift?.id);
  if (!punch) return null;
  // A start that still lies ahead comes from a device whose clock was.
  const passedSince = (time: number | null | undefined) =>
    getFormattedDurationHrsMinsShort(Math.max(0, nowInSeconds() - (time ?? 0)));

  if (!isClockedIn(person))
    return (
      <Line
        label={t("Last Clock Out:")}
        value={formatDayAndTime(inTextLanguage(fromSeconds(punch.clockOutTimestamp ?? 0)), "MMM D")}
      />
    );
  // Is false where breaks aren't allowed, and the last line is then left out. Otherwise the result
  // is spread into Line, so it has to carry that component's props.
  const breakTimeLeft = allowBreaks && describeBreakTimeLeft(getBreaksInfo(currentShift, punches, punch));
  return (
    <View style={styles.lines}>
      {isOnBreak(person) ? (
        <Line
          label={t("Time on break:")}
          value={passedSince(getLatestShiftActivity(punch.shiftActivities)?.startTimestamp)}
        />
      ) : (
        <Line label={t("Time Clocked In:")} value={passedSince(punch.clockInTimestamp)} />
      )}
      {breakTimeLeft && <Line {...breakTimeLeft} />}
    </View>
  );
};

interface LineProps {
  readonly label: string;
  readonly value: string;
  /**
   * Colours the label as well as the value.
   */
  readonly isWarning?: boolean;
}

/** A label and its value, in one line where the screen is low. */
const Line = ({ label, value, isWarning = false }: LineProps) => {
  const { colors } = useAppTheme();
  // Landscape puts label and value side by side with smaller text, and they wrap if the row is too
  // narrow. Otherwise the value stands below the label.
  const isFlat = useDimensions().orientation === Orientation.Landscape;
  return (
    <View style={isFlat ? styles.flat : styles.high}>
      <Text variant="body2" style={{ color: isWarning ? colors.error : colors.textMuted }}>
        {label}
      </Text>
      <Text variant={isFlat ? "subtitle2" : "h6"} style={isWarning && { color: colors.error }}>
        {value}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  lines: { gap: 4 },
  flat: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", columnGap: 6 },
  high: { alignItems: "center" },
});
