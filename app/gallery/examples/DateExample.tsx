/*
 * Shows the date picker twice, once for a range and once for a single day with a repetition of
 * every second week. Each picker is controlled: it reports its choice through `onChange`, and the
 * stored dates come back as props.
 */
import { useState } from "react";
import { View } from "react-native";
import { Text } from "../../components";
import { DateRangePicker } from "../../components/dateRange/DateRangePicker";
import { type DateTime, now } from "../../core/time";
import { WeekdayNumber } from "../../core/time/calendar";
import { Section } from "../Section";

const FRAME = { height: 420, maxWidth: 400 };

export const DateExample = () => {
  // Starts on the 9th and ends on the 13th of the current month, so the invalid 11th lies inside
  // the first range.
  const [range, setRange] = useState<readonly (DateTime | undefined)[]>([
    now().date(9).startOf("day"),
    now().date(13).endOf("day"),
  ]);
  // The single-day picker also reports an array, of which just the first entry is read. The
  // initial empty array makes `day` undefined, so nothing is chosen at first.
  const [[day], setDay] = useState<readonly (DateTime | undefined)[]>([]);
  // Spread into both pickers, and computed anew on each render from the current time.
  const limits = { maxStartDate: now().date(4), maxEndDate: now().add(2, "year") };
  return (
    <>
      <Section title="A range">
        <View style={FRAME}>
          <DateRangePicker
            {...limits}
            startDate={range[0]}
            endDate={range[1]}
            invalidTimestamps={[now().date(11).unix()]}
            onChange={setRange}
            subHeader={<Text style={{ padding: 16 }}>Shown above the first month</Text>}
          />
        </View>
      </Section>
      <Section title="One day, every second week">
        <View style={FRAME}>
          <DateRangePicker
            {...limits}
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
      </Section>
    </>
  );
};
