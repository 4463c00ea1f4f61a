/*
 * Shows the start or the end as a row that unfolds into a picker, with a fault below it if there
 * is one. A repeating time gets a plain list of times of day; a one-time one gets a date and time
 * picker plus the buttons for hours, days and weeks. Both report Unix seconds through onChange.
 * The row itself keeps only whether it is open, so the start and the end can be open together.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../../components";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { buildDayTimeRange } from "../../../components/time/timeOptions";
import { ValuePicker } from "../../../components/time/ValuePicker";
import { fromSeconds, now } from "../../../core/time";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import { TimeAdjusters } from "./TimeAdjusters";

interface Props {
  readonly title: string;
  readonly text: string;
  /** The word for the start or the end, for the names of the buttons that move it. */
  readonly type: string;
  /** Unix seconds. */
  readonly time: number;
  readonly onChange: (time: number) => void;
  /** The time repeats, so its date doesn't count. */
  readonly repeats: boolean;
  /**
   * Drawn outside the row that folds, so it can be read while the picker is closed.
   */
  readonly fault?: string;
}

/** The start or the end. A press opens its picker below it. */
export const TimeRow = ({ title, text, type, time, onChange, repeats, fault }: Props) => {
  const { colors } = useAppTheme();
  const [isOpen, setIsOpen] = useState(false);
  // The values are Unix seconds like the time itself, since ValuePicker passes the chosen one
  // straight to onChange. Their date is dropped later, when a repeating schedule is saved as times
  // of day.
  const { values, labels } = buildDayTimeRange(time);
  return (
    <>
      <ListConfigurationItem
        icon="clock-outline"
        title={title}
        description={text}
        isOpen={isOpen}
        onPress={() => setIsOpen(!isOpen)}
      >
        <View style={styles.picker}>
          {repeats ? (
            <ValuePicker
              accessibilityLabel={title}
              values={values}
              labels={labels}
              value={time}
              onValueChange={onChange}
            />
          ) : (
            <>
              <DateTimePicker
                mode="datetime"
                date={fromSeconds(time)}
                startDate={now()}
                isPlanned
                onDateChange={(date) => onChange(date.unix())}
              />
              <TimeAdjusters type={type} time={time} onChange={onChange} />
            </>
          )}
        </View>
      </ListConfigurationItem>
      {fault && (
        <Text role="alert" variant="body2" style={[styles.fault, { color: colors.error }]}>
          {fault}
        </Text>
      )}
    </>
  );
};

const styles = StyleSheet.create({
  picker: { gap: 16, paddingHorizontal: 16, paddingBottom: 16 },
  fault: { paddingHorizontal: 16, paddingVertical: 8 },
});
