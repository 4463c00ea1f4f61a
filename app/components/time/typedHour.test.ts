/*
 * Checks which half of the day setTypedHour picks for an hour typed over a shown time, with and
 * without a start.
 */
import { expect, test } from "vitest";
import { onLocalDay } from "../../core/time";
import { setTypedHour } from "./typedHour";

const at = (time: string) => onLocalDay(`2026-03-11 ${time}`);

// With 9 from 09:45 on, 09:30 is before the start but in the same hour, so the start itself comes
// back.
test.each([
  ["10:30", 6, undefined, "06:30"],
  ["14:30", 6, undefined, "18:30"],
  ["14:30", 12, undefined, "12:30"],
  ["10:30", 12, undefined, "00:30"],
  ["14:30", 0, undefined, "00:30"],
  // What is over cannot be meant.
  ["10:30", 6, "09:45", "18:30"],
  ["10:30", 11, "09:45", "11:30"],
  ["10:30", 9, "09:45", "09:45"],
  ["20:00", 6, "18:10", "18:10"],
  ["20:00", 3, "18:10", "15:00"],
])("over %s a typed %i means, from %s on, %s", (date, typed, start, expected) => {
  const time = setTypedHour(at(date), typed, start === undefined ? undefined : at(start));
  expect(time.format("HH:mm")).toBe(expected);
});
