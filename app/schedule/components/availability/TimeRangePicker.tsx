/*
 * Lets somebody choose the start and end of a range on two pickers. The range is turned into a
 * pair of timestamps for the pickers, and a chosen value is turned back into an hour and a minute
 * before it goes to the parent. Nothing is stored here, so a choice shows once the parent passes
 * the new range down.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { ValuePicker } from "../../../components/time/ValuePicker";
import { t } from "../../../core/translator";
import type { TimeRange } from "../../availability/records";
import { generateTimeLabelsAndValues } from "../../availability/timeOptions";
import { timeRangeToTimestampRange, timestampToHourMin } from "../../availability/timeRanges";

interface Props {
  readonly dayStartHour: number;
  readonly timeRange: TimeRange;
  readonly updateTimeRange: (range: TimeRange) => void;
}

export const TimeRangePicker = ({ dayStartHour, timeRange, updateTimeRange }: Props) => {
  // Both pickers share these options, and their values must be on the same scale as the timestamps
  // below, or the present time couldn't be found among them.
  const options = generateTimeLabelsAndValues(dayStartHour, timeRange);
  const [start, end] = timeRangeToTimestampRange(timeRange, dayStartHour);
  // Copies the range and replaces the start alone, so the end and the type survive. The result may
  // now end before it starts; TimeRangeRow tells the person so.
  const changeStart = (value: number) => {
    const { hour, minute } = timestampToHourMin(value);
    updateTimeRange({ ...timeRange, startHour: hour, startMinute: minute });
  };
  const changeEnd = (value: number) => {
    const { hour, minute } = timestampToHourMin(value);
    updateTimeRange({ ...timeRange, endHour: hour, endMinute: minute });
  };
  return (
    <View testID="time-range-picker" style={styles.row}>
      <View style={styles.wheel}>
        <ValuePicker {...options} accessibilityLabel={t("From")} value={start} onValueChange={changeStart} />
      </View>
      <Text>–</Text>
      <View style={styles.wheel}>
        <ValuePicker {...options} accessibilityLabel={t("To")} value={end} onValueChange={changeEnd} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 8 },
  wheel: { flex: 1 },
});
