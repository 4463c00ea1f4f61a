/*
 * Passes raw text through readTypedTime, hands the result to setTypedTime and compares the
 * formatted time. The first table gives at most a start, the second adds an end at 10:30 on the
 * same day, and the third spans two days and adds options. Where a text such as "6" fits both
 * halves of the day, the limits and the shown time decide, while "am" or "pm" settles the half.
 */
import { expect, test } from "vitest";
import { onLocalDay } from "../../core/time";
import { readTypedTime, setTypedTime } from "./typedTime";

const at = (time: string) => onLocalDay(`2026-03-11 ${time}`);

// A lone hour keeps the shown minute, unless that falls before the start within the same hour: "9"
// from 09:45 on gives 09:45. Without an hour, ":45pm" takes the shown one into the other half,
// 22:45. A start at 06:47:20 still admits 06:47, since its seconds don't count.
test.each([
  ["10:30", "6", undefined, "06:30"],
  ["14:30", "6", undefined, "18:30"],
  ["14:30", "12", undefined, "12:30"],
  ["10:30", "12", undefined, "12:30"],
  ["01:10", "12", undefined, "00:10"],
  ["14:30", "0", undefined, "00:30"],
  ["14:30", "09", undefined, "09:30"],
  ["10:30", "16", undefined, "16:30"],
  ["10:30", "130 ", undefined, "01:30"],
  ["10:30", "130pm", undefined, "13:30"],
  ["10:30", "1:30 P.M.", undefined, "13:30"],
  ["14:30", "0230am", undefined, "02:30"],
  ["14:30", "12 am", undefined, "00:30"],
  ["01:10", "12pm", undefined, "12:10"],
  ["10:30", ":45pm", undefined, "22:45"],
  // What is over cannot be meant.
  ["10:30", "6", "09:45", "18:30"],
  ["10:30", "11", "09:45", "11:30"],
  ["10:30", "9", "09:45", "09:45"],
  ["20:00", "6", "18:10", "18:10"],
  ["20:00", "3", "18:10", "15:00"],
  ["06:47", "615", "06:46", "18:15"],
  ["06:47", "647", "06:47:20", "06:47"],
])("over %s a typed %s means, from %s on, %s", (date, typed, start, expected) => {
  const time = setTypedTime(at(date), readTypedTime(typed), start === undefined ? undefined : at(start));
  expect(time.format("HH:mm")).toBe(expected);
});

// "1230" is 00:30 here, as 12:30 lies after the end. If neither half fits, as with "829" between
// 08:30 and 10:30, 08:29 comes back, whichever half is shown. "pm" holds even beyond the end.
test.each([
  ["10:30", "1230", "00:00", "00:30"],
  ["10:30", "829", "08:30", "08:29"],
  ["20:29", "829", "08:30", "08:29"],
  ["20:29", "831", "08:30", "08:31"],
  ["10:30", "1130", "08:30", "11:30"],
  ["10:30", "130pm", "00:00", "13:30"],
])("at 10:30, over %s a typed %s means, if it was after %s, %s", (date, typed, start, expected) => {
  const time = setTypedTime(at(date), readTypedTime(typed), at(start), at("10:30"));
  expect(time.format("HH:mm")).toBe(expected);
});

/**
 * Day of the month and time. Each row is laid over these values, so a limit that a row leaves out
 * comes from here.
 */
const NIGHT_OUT = { start: "10 12:00", shown: "10 22:00", end: "11 09:30" };
const UNTIL_NOON = { start: "10 07:45", shown: "10 12:00" };
/** Planned until three, and again until eleven. */
const TWO_SHIFTS = { start: "10 10:00", shown: "10 15:00", likely: "10 23:00" };

interface Limits extends Partial<typeof NIGHT_OUT> {
  /**
   * What stood there before a wrong entry, which is then in `shown`.
   */
  readonly first?: string;
  /**
   * A later end that may be meant, such as 23:00 after a first shift until 15:00.
   */
  readonly likely?: string;
  /**
   * Keeps "1130" over noon in the shown half, at 23:30, where it would otherwise mean 11:30.
   */
  readonly isDayChosen?: boolean;
}

// With a start and an end, a time up to four hours away may cross into the other half of the day:
// "200" over 22:00 is 02:00 the next day, but "201" is 14:01. Backwards, "800" over noon is 08:00,
// but "759" is 19:59. If one of the limits is missing, the shown half stays.
test.each<[string, Limits, string]>([
  ["130", {}, "11 01:30"],
  ["200", {}, "11 02:00"],
  ["201", {}, "10 14:01"],
  ["3", {}, "10 15:00"],
  ["12", {}, "11 00:00"],
  ["0130", {}, "11 01:30"],
  ["130pm", {}, "10 13:30"],
  ["2330", {}, "10 23:30"],
  ["3", { start: "10 18:00" }, "11 03:00"],
  ["0700", { start: "10 18:00" }, "11 07:00"],
  ["1030", { start: "10 23:00", shown: "10 23:30" }, "10 22:30"],
  ["1130", { shown: "11 00:00", end: "11 15:00" }, "10 23:30"],
  ["1130", { start: "10 23:45", shown: "11 00:00", end: "11 15:00" }, "11 11:30"],
  ["800", { shown: "11 00:30", end: "11 15:00" }, "11 08:00"],
  // That is still to come.
  ["130", { end: "11 00:20" }, "10 13:30"],
  ["1", { start: undefined }, "10 13:00"],
  ["1", { end: undefined }, "10 13:00"],
  // Whoever was planned until noon may have left before it.
  ["1130", UNTIL_NOON, "10 11:30"],
  ["1130", { ...UNTIL_NOON, shown: "10 12:30" }, "10 11:30"],
  ["1130", { ...UNTIL_NOON, shown: "10 13:00" }, "10 11:30"],
  ["800", UNTIL_NOON, "10 08:00"],
  ["759", UNTIL_NOON, "10 19:59"],
  ["1130", { ...UNTIL_NOON, start: "10 11:45" }, "10 23:30"],
  ["1130", { ...UNTIL_NOON, isDayChosen: true }, "10 23:30"],
  ["1130", { ...UNTIL_NOON, start: undefined }, "10 23:30"],
  ["1130", { ...UNTIL_NOON, end: undefined }, "10 23:30"],
  ["130", { start: "09 22:00", shown: "10 11:00" }, "10 13:30"],
  // They correct a wrong "4", "8" or "1130pm".
  ["1130", { ...UNTIL_NOON, first: "10 12:00", shown: "10 16:00" }, "10 11:30"],
  ["1130", { ...UNTIL_NOON, start: "10 08:30", first: "10 12:00", shown: "10 20:00" }, "10 11:30"],
  ["1145", { ...UNTIL_NOON, first: "10 12:00", shown: "10 23:30" }, "10 23:45"],
  // At eleven in the evening they correct a wrong "1115", which could only mean the morning.
  ["915", { start: "10 09:00", first: "10 20:00", shown: "10 11:15", end: "10 23:00" }, "10 21:15"],
  // Whoever clocked in once for two shifts has worked both, unless the end of the first is much nearer.
  ["1115", TWO_SHIFTS, "10 23:15"],
  ["130", TWO_SHIFTS, "11 01:30"],
  ["245", TWO_SHIFTS, "10 14:45"],
  ["2", TWO_SHIFTS, "10 14:00"],
  ["12", { ...UNTIL_NOON, likely: "10 22:00" }, "10 12:00"],
  ["1215", { ...UNTIL_NOON, likely: "10 22:00" }, "10 12:15"],
  ["1130", { ...UNTIL_NOON, likely: "10 22:00" }, "10 23:30"],
  ["1115am", TWO_SHIFTS, "10 11:15"],
  ["1130", { ...TWO_SHIFTS, first: "10 15:00", shown: "10 11:15" }, "10 11:30"],
  ["1045", { start: "10 06:00", shown: "10 11:00", likely: "10 22:00" }, "10 22:45"],
  ["415", { start: "10 16:00", shown: "10 20:00", likely: "11 04:00" }, "11 04:15"],
  // They had an hour for lunch, or the second shift is still to come.
  ["1130", { ...UNTIL_NOON, likely: "10 16:00" }, "10 11:30"],
  ["1130", { ...UNTIL_NOON, likely: "10 22:00", end: "10 17:00" }, "10 11:30"],
])("%s, typed the next morning, means with %o %s", (typed, limits, expected) => {
  // An explicit `start: undefined` in a row overwrites the default, which is how a row removes a
  // limit.
  const { start, shown, end, first, likely, isDayChosen } = { ...NIGHT_OUT, ...limits };
  const on = (time?: string) => (time ? onLocalDay(`2026-03-${time}`) : undefined);
  const time = setTypedTime(onLocalDay(`2026-03-${shown}`), readTypedTime(typed), on(start), on(end), {
    first: on(first),
    likely: on(likely),
    isDayChosen,
  });
  expect(time.format("DD HH:mm")).toBe(expected);
});
