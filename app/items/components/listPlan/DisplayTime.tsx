/*
 * Shows the display time of a list as a row that opens to a date and time picker. The time comes
 * in and goes out as unix seconds, so the caller owns it and only the open state lives here. Each
 * pick is cut to the whole minute and raised to the current minute if it lies earlier.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { type DateTime, fromSeconds, inTextLanguage, now } from "../../../core/time";
import { formatDayAndTime } from "../../../core/time/dayAndTime";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "./ListConfigurationItem";

interface Props {
  /** Unix seconds. */
  readonly displayTimestamp: number;
  readonly onChange: (displayTimestamp: number) => void;
  readonly disabled?: boolean;
}

/** A row that sets when a list appears. That can't be in the past. */
export const DisplayTime = ({ displayTimestamp, onChange, disabled }: Props) => {
  const [isOpen, setIsOpen] = useState(false);
  const date = fromSeconds(displayTimestamp);
  // Both sides are cut to the minute, so the current minute can still be picked: at 9:30:40, picks
  // of 9:30 and of 9:10 both give 9:30:00.
  const setTime = (chosen: DateTime) =>
    onChange(Math.max(chosen.startOf("minute").unix(), now().startOf("minute").unix()));
  return (
    <ListConfigurationItem
      title={t("Display")}
      description={formatDayAndTime(inTextLanguage(date), "MMM D, YYYY")}
      icon="calendar"
      isOpen={disabled ? undefined : isOpen}
      disabled={disabled}
      onPress={() => setIsOpen(!isOpen)}
    >
      <View style={styles.picker}>
        <DateTimePicker mode="datetime" date={date} startDate={now()} isPlanned onDateChange={setTime} />
      </View>
    </ListConfigurationItem>
  );
};

const styles = StyleSheet.create({ picker: { paddingVertical: 8, paddingHorizontal: 16 } });
