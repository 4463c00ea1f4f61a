/*
 * Shows the date and time picker in its datetime and its time mode. Each page keeps its own date
 * in state, and the datetime page also passes a start date.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { now } from "../../../core/time";
import type { SandboxEntry } from "../types";

/**
 * Worked out once, when the module loads, so it stays the same object across renders.
 */
const START_DATE = now().subtract(7, "day");

const Default = () => {
  // now is passed uncalled, so React calls it for the first render and not again on later ones.
  const [date, setDate] = useState(now);
  return (
    <View style={styles.page}>
      <DateTimePicker mode="datetime" date={date} startDate={START_DATE} onDateChange={setDate} />
    </View>
  );
};

const TimePicker = () => {
  const [date, setDate] = useState(now);
  return (
    <View style={styles.page}>
      <DateTimePicker mode="time" date={date} onDateChange={setDate} />
    </View>
  );
};

const styles = StyleSheet.create({ page: { flex: 1, alignItems: "center", justifyContent: "center" } });

const dateTimePicker: SandboxEntry = { name: "DateTimePicker", components: { Default, TimePicker } };

export default dateTimePicker;
