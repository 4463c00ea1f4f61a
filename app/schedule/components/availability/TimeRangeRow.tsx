/*
 * Shows one time range of a day for editing, with buttons to prefer or remove it and a picker that
 * opens beneath. It keeps no copy of the hours: each edit builds a new list for the whole day from
 * timeRangesOnDay and hands it to the parent, which must pass it back for the row to change.
 * Problems are worked out anew on each render and are merely shown, so a faulty range can still be
 * passed on.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, layoutMetrics, Text, Touchable, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import {
  deleteTimeRange,
  toggleIsPreferredTimeRange,
  updateTimeRangeAtIndex,
} from "../../availability/changeDay";
import type { TimeRange } from "../../availability/records";
import { stringifyTimeRange } from "../../availability/texts";
import {
  checkTimeRangeForInvertedTimes,
  checkTimeRangeForOverlapsOnDay,
  isAvailableAllDay,
} from "../../availability/timeRanges";
import { ScheduleAvailabilityType } from "../../enums";
import { TimeRangePicker } from "./TimeRangePicker";

interface Props {
  readonly allowPreferred: boolean;
  readonly dayStartHour: number;
  readonly timeRange: TimeRange;
  /**
   * Position of timeRange within timeRangesOnDay. The edits and the overlap check find the range
   * by it, so the two must match.
   */
  readonly timeRangeIndex: number;
  readonly timeRangesOnDay: readonly TimeRange[];
  /**
   * Receives the complete list for the day, not just the range that was edited.
   */
  readonly updateTimeRangesOnDay: (ranges: readonly TimeRange[]) => void;
}

/** One range of a day. A tap opens the choice of its times. */
export const TimeRangeRow = ({
  allowPreferred,
  dayStartHour,
  timeRange,
  timeRangeIndex,
  timeRangesOnDay,
  updateTimeRangesOnDay,
}: Props) => {
  const { colors } = useAppTheme();
  // Whether the picker is open is the one thing the row remembers itself, so rows open and close
  // independently.
  const [isOpen, setIsOpen] = useState(false);
  const isPreferred = timeRange.type === ScheduleAvailabilityType.Preferred;
  // Names one problem at a time. Inverted times come first, because an overlap means little until
  // the range itself is in order.
  const getProblem = (): string | undefined => {
    // The start of the day matters here: 8:00 PM to 1:30 AM has a smaller end hour than start
    // hour, yet runs forward in a day that begins at 4.
    if (checkTimeRangeForInvertedTimes(timeRange, dayStartHour)) return t("Ends before it starts.");
    // The whole day goes in together with the index, so that the range can be told apart from the
    // others it is compared with.
    const day = { currentTimeRangeIndex: timeRangeIndex, dayStartHour, timeRangesOnDay };
    return checkTimeRangeForOverlapsOnDay(day) ? t("Overlaps another time range.") : undefined;
  };
  // While this is undefined no alert is drawn. Once it has a text, the alert role lets screen
  // readers announce it.
  const problem = getProblem();
  return (
    <View>
      <View style={styles.row}>
        <Touchable aria-expanded={isOpen} onPress={() => setIsOpen(!isOpen)} style={styles.times}>
          <Text variant="subtitle1">{stringifyTimeRange(timeRange, dayStartHour)}</Text>
          <Icon name={isOpen ? "chevron-up" : "chevron-down"} color={colors.primary} />
        </Touchable>
        {allowPreferred && (
          <IconButton
            iconName={isPreferred ? "star" : "star-outline"}
            color={isPreferred ? colors.yellow800 : colors.textMuted}
            accessibilityLabel={isPreferred ? t("Preferred") : t("Mark as preferred")}
            onPress={() => updateTimeRangesOnDay(toggleIsPreferredTimeRange(timeRangeIndex, timeRangesOnDay))}
          />
        )}
        {!isAvailableAllDay(timeRangesOnDay, dayStartHour) && (
          <IconButton
            iconName="trash-can-outline"
            accessibilityLabel={t("Remove time range")}
            onPress={() =>
              updateTimeRangesOnDay(deleteTimeRange(timeRangeIndex, timeRangesOnDay, dayStartHour))
            }
          />
        )}
      </View>
      {problem !== undefined && (
        <Text role="alert" variant="body2" style={{ color: colors.error }}>
          {problem}
        </Text>
      )}
      {isOpen && (
        <TimeRangePicker
          dayStartHour={dayStartHour}
          timeRange={timeRange}
          updateTimeRange={(range) =>
            updateTimeRangesOnDay(updateTimeRangeAtIndex(timeRangeIndex, timeRangesOnDay, range))
          }
        />
      )}
    </View>
  );
};

/**
 * The part that opens the picker fills the space left by the buttons and keeps at least the height
 * of a touch target, though its text is lower.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  times: {
    flex: 1,
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 4,
  },
});
