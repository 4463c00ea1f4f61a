/*
 * Shows the pickers for times and dates, all working on timestamps in seconds. `until` belongs to
 * the first picker alone, while `time` is shared by the stepping picker and the date rows, so a
 * change in one shows in the others.
 */
import { useState } from "react";
import { Text } from "../../components";
import { SelectDate, ValuePicker, buildTimeRange } from "../../components/time";
import { DateTimePicker } from "../../components/time/DateTimePicker";
import { fromSeconds, nowInSeconds } from "../../core/time";
import { Section } from "../Section";

export const TimeExample = () => {
  // The initializer function runs on the first render only, so the range and the starting value
  // taken from it stay the same when the page renders again.
  const [range] = useState(() => buildTimeRange());
  const [until, setUntil] = useState(range.selectedTimestamp);
  const [time, setTime] = useState(nowInSeconds());
  const [isAllDay, setIsAllDay] = useState(false);
  const actions = {
    onDatePress: () => {},
    onAllDayPress: () => setIsAllDay(true),
    // Choosing a date also ends the all-day state.
    onChangeDate: (timestamp: number) => {
      setIsAllDay(false);
      setTime(timestamp);
    },
  };
  return (
    <>
      <Section title="One of many times">
        <ValuePicker {...range} accessibilityLabel="Until" value={until} onValueChange={setUntil} />
        <Text aria-live="polite">Until {fromSeconds(until).format("MMM D, h:mm A")}</Text>
      </Section>
      <Section title="In steps">
        <DateTimePicker
          mode="datetime"
          date={fromSeconds(time)}
          onDateChange={(date) => setTime(date.unix())}
        />
      </Section>
      <Section title="Date and time">
        <SelectDate title="Start" timestamp={time} isAllDay={isAllDay} {...actions} />
        <SelectDate isRangeBroken title="End, before the start" timestamp={time} {...actions} />
        <SelectDate isReadOnly title="Read only" timestamp={time} {...actions} />
        <SelectDate title="Nothing chosen" {...actions} />
      </Section>
    </>
  );
};
