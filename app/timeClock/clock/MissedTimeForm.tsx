/*
 * Draws the time picker, the reason field and the button for a forgotten action. It keeps no
 * state: time and reason come in as props, and each change goes back through a callback. Narrow
 * screens stack the two parts with the facts on top, while wide ones set them side by side with
 * the facts above the reason. Whether shift is undefined or null matters: undefined hides both the
 * shift line and the note about approval, null keeps them and shows the shift as not available.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Button,
  Text,
  TextInput,
  useDimensions,
  useDynamicStyleSheet,
} from "../../components";
import { isTabletOrBigger } from "../../components/theme/isMobile";
import { DateTimePicker } from "../../components/time/DateTimePicker";
import { type DateTime, fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";
import { formatCalendarTime } from "../../lists/components/listTimes";
import { formatTimeRange } from "../../schedule/model/dates";
import type { Missed } from "../rules/missedTimes";
import { spanOf } from "../rules/shifts";
import type { ScheduleShift } from "../rules/types";
import { FlagFooterMessage } from "./FlagFooterMessage";

interface Props extends Missed {
  /** The shift of the punch, or null if there is none. Left out for breaks, which show no shift. */
  readonly shift?: ScheduleShift | null;
  /**
   * Only shown as an alert. Whether the button works depends on isBlocked, since some faults may
   * still be saved.
   */
  readonly fault: string | null;
  /** Unix seconds. What was forgotten lies before. */
  readonly openedAt: number;
  readonly time: number;
  /**
   * Called with the start of the minute: 08:30:45 from the picker arrives as 08:30:00.
   */
  readonly onTimeChange: (time: number) => void;
  /** What people most likely enter in place of `time`. Without any, it is near that. */
  readonly findLikelyTimes: (chosenDay: DateTime | null) => readonly number[];
  readonly reason: string;
  readonly onReasonChange: (reason: string) => void;
  readonly isClockIn: boolean;
  readonly isBlocked: boolean;
  /**
   * Disables the button besides showing the spinner, so a second press can't save again meanwhile.
   */
  readonly isSaving: boolean;
  readonly onSave: () => void;
  /** Takes the place of saving where the end of a break has to be entered first. */
  readonly onEndBreak?: () => void;
}

const LONGEST_REASON = 300;
/**
 * Used when the limits give 0 as the earliest time. The picker then starts at the beginning of the
 * day seven days ago.
 */
const DAYS_BACK = 7;

/**
 * Takes null but not undefined, so callers have to sort out the breaks first.
 */
const formatShift = (shift: ScheduleShift | null): string => {
  if (!shift) return t("Not available");
  const { start, end } = spanOf(shift);
  return formatTimeRange(start, end);
};

/** Fields for the time of a forgotten action, and for the reason. */
export const MissedTimeForm = ({
  lastLabel,
  lastTime,
  limits,
  shift,
  fault,
  openedAt,
  timeLabel,
  time,
  onTimeChange,
  findLikelyTimes,
  reasonLabel,
  reason,
  onReasonChange,
  buttonText,
  isClockIn,
  isBlocked,
  isSaving,
  onSave,
  onEndBreak,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const isWide = isTabletOrBigger(useDimensions().width);
  const part = [styles.part, isWide && styles.column];
  // A time has to satisfy each limit, so the latest of their beginnings counts: 1000 and 4000 give
  // 4000.
  const earliest = Math.max(...limits.map(({ from }) => from));
  // Built once and placed in one of the two parts below, depending on the width.
  const facts = (
    <View>
      <Text>{`${lastLabel} ${lastTime ? formatCalendarTime(lastTime, "L") : t("Not available")}`}</Text>
      {shift !== undefined && <Text>{`${t("Shift Time")}: ${formatShift(shift)}`}</Text>}
      {fault !== null && (
        <Text role="alert" style={styles.fault}>
          {fault}
        </Text>
      )}
    </View>
  );
  // With taps handled this way, a press on the button works at once while the keyboard is open,
  // instead of only closing the keyboard.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.scroll}
      contentContainerStyle={[styles.content, isWide && styles.columns]}
    >
      <View style={part}>
        {!isWide && facts}
        <Text variant="subtitle2">{timeLabel}</Text>
        <DateTimePicker
          mode="datetime"
          date={fromSeconds(time)}
          startDate={earliest ? fromSeconds(earliest) : now().subtract(DAYS_BACK, "day").startOf("day")}
          endDate={fromSeconds(openedAt)}
          findLikelyDates={(chosenDay) => findLikelyTimes(chosenDay).map(fromSeconds)}
          onDateChange={(date) => onTimeChange(date.startOf("minute").unix())}
        />
      </View>
      <View style={part}>
        {isWide && facts}
        <TextInput
          multiline
          label={reasonLabel}
          maxLength={LONGEST_REASON}
          value={reason}
          onChangeText={onReasonChange}
        />
        {shift !== undefined && (
          <FlagFooterMessage
            hasFlag
            message={t("NOTE: This punch will be flagged for management approval.")}
          />
        )}
        {onEndBreak ? (
          <Button key="end" size="large" type="blue" onPress={onEndBreak}>
            {t("Forgot to end the break")}
          </Button>
        ) : (
          <Button
            size="large"
            type={isClockIn ? "green" : "blue"}
            disabled={isBlocked || isSaving}
            loading={isSaving}
            onPress={onSave}
          >
            {buttonText}
          </Button>
        )}
      </View>
    </ScrollView>
  );
};

/**
 * The scroll view doesn't grow beyond its content, but it may shrink, so a low panel scrolls
 * instead of cutting off the button.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    scroll: { flexGrow: 0, flexShrink: 1 },
    content: { gap: 24, paddingHorizontal: 24, paddingTop: 8, paddingBottom: 24 },
    columns: { flexDirection: "row" },
    column: { flex: 1 },
    part: { gap: 16 },
    fault: { color: colors.error },
  });
