/*
 * Edits the availability for one weekday: a switch for the whole day, a row for each time range, a
 * button for more ranges and a field for the reason. It keeps no state of its own. Every change
 * computes a new list of ranges and hands it to updateTimeRangesOnDay, and the card shows it once
 * the caller passes it back in. Switch, rows and reason field all follow from that list.
 */
import { StyleSheet, View } from "react-native";
import { Divider, Icon, layoutMetrics, Surface, Text, Touchable, useAppTheme } from "../../../components";
import { Switch } from "../../../components/Switch";
import { t } from "../../../core/translator";
import { addTimeRange, toggleIsAvailableOnDay } from "../../availability/changeDay";
import type { DayAvailability, TimeRange } from "../../availability/records";
import {
  getAvailabilityBottomHeaderText,
  getUnavailableQuickReasonOptions,
  weekdayNumberToPluralString,
} from "../../availability/texts";
import { getShouldRequireReasonForDay, isDayAvailable } from "../../availability/timeRanges";
import { ReasonOptions } from "./ReasonOptions";
import { TimeRangeRow } from "./TimeRangeRow";

interface Props extends DayAvailability {
  readonly allowPreferred: boolean;
  readonly dayStartHour: number;
  /**
   * Used solely when a range is added, where addTimeRange takes it into account.
   */
  readonly previousDayTimeRanges: readonly TimeRange[];
  readonly reasonPlaceholder: string;
  /**
   * Separate from the ranges: a change to the reason leaves the times alone, and the other way
   * round.
   */
  readonly onReasonChange: (reason: string) => void;
  /** Gets all ranges of the day. */
  readonly updateTimeRangesOnDay: (ranges: readonly TimeRange[]) => void;
}

/**
 * The button for adding goes away at this number: with three ranges 3 < 4 still shows it, with
 * four it is gone. Nothing here shortens a longer list that is passed in.
 */
const MAX_RANGES = 4;

/** Whether somebody can work on a weekday, when, and why not all day. */
export const AvailabilityDayCard = ({
  weekdayNumber,
  timeRangesOnDay,
  reason = "",
  reasonError,
  allowPreferred,
  dayStartHour,
  previousDayTimeRanges,
  reasonPlaceholder,
  onReasonChange,
  updateTimeRangesOnDay,
}: Props) => {
  const { colors } = useAppTheme();
  // Derived from the ranges and not stored, so switch and rows can't disagree. It sets the switch,
  // and while it is false neither rows nor the button for adding are drawn.
  const isAvailable = isDayAvailable(timeRangesOnDay);
  const name = weekdayNumberToPluralString(weekdayNumber);
  // Passes on the complete new list, because updateTimeRangesOnDay replaces the day's ranges and
  // doesn't append to them.
  const add = () =>
    updateTimeRangesOnDay(
      addTimeRange({ currentTimeRangesOnDay: timeRangesOnDay, dayStartHour, previousDayTimeRanges }),
    );
  // Turning the switch builds the day's ranges from the day start and the new position alone, so
  // ranges entered earlier don't come back when it is turned off and on. The reason is asked for
  // whenever getShouldRequireReasonForDay says so, which can be on an available day too; only then
  // does a divider set it apart from the ranges above.
  return (
    <Surface role="group" aria-label={name} style={styles.card}>
      <View style={styles.header}>
        <View style={styles.texts}>
          <Text variant="h6">{name}</Text>
          <Text variant="body2" style={{ color: colors.textMuted }}>
            {getAvailabilityBottomHeaderText(timeRangesOnDay, dayStartHour)}
          </Text>
        </View>
        <Switch
          accessibilityLabel={t("Day availability switch")}
          value={isAvailable}
          onValueChange={(isSwitchOn) =>
            updateTimeRangesOnDay(toggleIsAvailableOnDay({ dayStartHour, isSwitchOn }))
          }
        />
      </View>
      {isAvailable &&
        timeRangesOnDay.map((timeRange, index) => (
          <TimeRangeRow
            // With a new number of ranges all rows begin anew, or one that was open would show another range's times.
            key={`${index} of ${timeRangesOnDay.length}`}
            allowPreferred={allowPreferred}
            dayStartHour={dayStartHour}
            timeRange={timeRange}
            timeRangeIndex={index}
            timeRangesOnDay={timeRangesOnDay}
            updateTimeRangesOnDay={updateTimeRangesOnDay}
          />
        ))}
      {isAvailable && timeRangesOnDay.length < MAX_RANGES && (
        <Touchable onPress={add} style={[styles.add, { backgroundColor: colors.blue50 }]}>
          <Icon name="plus" color={colors.primary} />
          <Text variant="subtitle1" style={{ color: colors.primary }}>
            {t("Add time range")}
          </Text>
        </Touchable>
      )}
      {getShouldRequireReasonForDay(timeRangesOnDay, dayStartHour) && (
        <>
          {isAvailable && <Divider />}
          <ReasonOptions
            chipOptions={getUnavailableQuickReasonOptions()}
            error={reasonError}
            onChange={onReasonChange}
            placeholder={reasonPlaceholder}
            value={reason}
          />
        </>
      )}
    </Surface>
  );
};

/**
 * The texts take the room that the switch leaves, and minWidth 0 lets long ones shrink and wrap
 * instead of pushing the switch out of the card.
 */
const styles = StyleSheet.create({
  card: { gap: 12, padding: 16 },
  header: { flexDirection: "row", alignItems: "center", gap: 16 },
  texts: { flex: 1, minWidth: 0 },
  add: {
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    borderRadius: layoutMetrics.borderRadius.sm,
  },
});
