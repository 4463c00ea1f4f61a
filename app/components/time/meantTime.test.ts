/*
 * Checks which time a few typed characters stand for, given the time that is shown. `type` follows
 * a picker that has just opened: the text is read, written over the shown time by `typeOver` and
 * resolved by `findMeantTime`.
 */
import { expect, test } from "vitest";
import { onLocalDay } from "../../core/time";
import { findMeantTime, type Known, typeOver } from "./meantTime";
import { readTypedTime } from "./typedTime";

const at = (time: string) => onLocalDay(`2026-03-11 ${time}`);
const type = (typed: string, date: string, known: Partial<Known> = {}) =>
  findMeantTime(at(date), typeOver({ time: at(date) }, at(date), readTypedTime(typed)), {
    hasDay: false,
    ...known,
  });

// The nearest time wins: from 10:30 it is 4 hours to 06:30 but 8 to 18:30, and from 14:30 it is
// the other way round.
test.each([
  ["10:30", "6", "06:30"],
  ["14:30", "6", "18:30"],
  ["14:30", "130 ", "13:30"],
  // Whoever answers a checklist just after noon or midnight tells of what was just before it.
  ["12:05", "1145", "11:45"],
  ["00:20", "1145", "23:45"],
  ["14:30", "12", "12:30"],
  ["01:10", "12", "00:10"],
  ["14:30", "0", "00:30"],
  ["14:30", "09", "09:30"],
  ["10:30", "1630", "16:30"],
  ["10:30", "1:30 P.M.", "13:30"],
  ["14:30", "0230am", "02:30"],
  ["14:30", "12 am", "00:30"],
  ["01:10", "12pm", "12:10"],
  ["10:30", ":45pm", "22:45"],
])("over %s a typed %s means %s", (date, typed, expected) => {
  // The day stays 11 even for 23:45 over 00:20, where the nearest match lies on the evening
  // before: without a known day only the time of day is kept.
  expect(type(typed, date).format("DD HH:mm")).toBe(`11 ${expected}`);
});

// A start at 09:45 rules out 06:30, although that is nearer to 10:30, and leaves 18:30.
test.each([
  ["10:30", "6", "09:45", "18:30"],
  ["10:30", "11", "09:45", "11:30"],
  ["06:47", "615", "06:46", "18:15"],
  ["06:47", "647", "06:47:20", "06:47"],
  // The minute is still typed.
  ["20:00", "6", "18:10", "18:00"],
  // The next morning is nearer.
  ["22:00", "700", "22:00", "07:00"],
])("over %s a typed %s means, if nothing is possible before %s, %s", (date, typed, start, expected) => {
  expect(type(typed, date, { startDate: at(start) }).format("DD HH:mm")).toBe(`11 ${expected}`);
});
