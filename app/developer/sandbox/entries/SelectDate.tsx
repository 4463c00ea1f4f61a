/*
 * Shows the date field in its normal, broken, read-only and empty states. The fields share one set
 * of handlers and, except for the empty one, one timestamp, so a date reported by any of them
 * moves the others too.
 */
import { useState } from "react";
import { SelectDate } from "../../../components/time";
import { nowInSeconds } from "../../../core/time";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const States = () => {
  // The function is passed without being called, so React runs it once, on mounting.
  const [time, setTime] = useState(nowInSeconds);
  const [isAllDay, setIsAllDay] = useState(false);
  const actions = {
    onDatePress: () => {},
    onAllDayPress: () => setIsAllDay(true),
    // Choosing a date also ends the all-day state, which only the first field displays.
    onChangeDate: (timestamp: number) => {
      setIsAllDay(false);
      setTime(timestamp);
    },
  };
  return (
    <SamplePage>
      <SelectDate title="Start" timestamp={time} isAllDay={isAllDay} {...actions} />
      <SelectDate isRangeBroken title="End, before the start" timestamp={time} {...actions} />
      <SelectDate isReadOnly title="Read only" timestamp={time} {...actions} />
      <SelectDate title="Nothing chosen" {...actions} />
    </SamplePage>
  );
};

const selectDate: SandboxEntry = { name: "Select Date", components: { States } };

export default selectDate;
