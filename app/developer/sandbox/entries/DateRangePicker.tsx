/*
 * Shows the date range picker once for a range and once for a single repeating day. Each page
 * holds the chosen dates in state as an array, start first, and hands the setter straight to
 * onChange. Both spread the same limits, worked out anew on each render.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { DateRangePicker } from "../../../components/dateRange/DateRangePicker";
import { type DateTime, now } from "../../../core/time";
import { WeekdayNumber } from "../../../core/time/calendar";
import type { SandboxEntry } from "../types";

const getLimits = () => ({ maxStartDate: now().date(4), maxEndDate: now().add(2, "year") });

const Range = () => {
  // React keeps this value from the first render. It runs from the start of one day to the end of
  // another, and the invalid timestamp below is taken from a day between them, so the initial
  // range contains an invalid day.
  const [range, setRange] = useState<readonly (DateTime | undefined)[]>([
    now().date(9).startOf("day"),
    now().date(13).endOf("day"),
  ]);
  return (
    <View style={styles.page}>
      <DateRangePicker
        {...getLimits()}
        startDate={range[0]}
        endDate={range[1]}
        invalidTimestamps={[now().date(11).unix()]}
        onChange={setRange}
        subHeader={<Text style={styles.subHeader}>Shown above the first month</Text>}
      />
    </View>
  );
};

const EverySecondWeek = () => {
  // Takes the first entry and ignores the rest. The array starts empty, so day is undefined and
  // the picker opens without a chosen date.
  const [[day], setDay] = useState<readonly (DateTime | undefined)[]>([]);
  return (
    <View style={styles.page}>
      <DateRangePicker
        {...getLimits()}
        isSingleDayPicker
        autoScrollOnSelect
        startDate={day}
        repetition={{
          days: [WeekdayNumber.Monday, WeekdayNumber.Wednesday],
          frequency: 2,
          type: "weeks",
        }}
        onChange={setDay}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 420, maxWidth: 400 },
  subHeader: { padding: 16 },
});

const dateRangePicker: SandboxEntry = {
  name: "DateRangePicker",
  components: { Range, "One day, every second week": EverySecondWeek },
};

export default dateRangePicker;
