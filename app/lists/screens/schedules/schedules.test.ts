import { expect, test } from "vitest";
import { fromSeconds, onLocalDay } from "../../../core/time";
import { DAYS_OF_THE_WEEK, WEEKS_IN_MONTH } from "../../../core/time/calendar";
import {
  getDaysToRepeatData,
  getFrequencySuffix,
  getFrequencyType,
  getRepeatText,
  keepDaysToRepeat,
  readRepeatOption,
} from "./repeat";
import {
  filterOutHigherLevelSchedules,
  getCountDownTime,
  getFlattenedSchedules,
  getFormattedCountDownTime,
  type ListSchedule,
} from "./schedule";
import { splitGroup } from "./splitGroup";

const never = { timeToComplete: null, timeToExpire: null };
const timeAt = (id: string, isActive = true) => ({ id, isActive, hour: 6, minute: 0, ...never });

const nothing = { daysOfTheWeek: null, daysOfTheMonth: null, interval: null };
const onDays = (...days: readonly (typeof DAYS_OF_THE_WEEK)[number][]) => ({
  ...nothing,
  daysOfTheWeek: { days, weeksInMonth: WEEKS_IN_MONTH },
});
const every = (number: number, unit: "DAY" | "WEEK", startTimestamp = 0) => ({
  ...nothing,
  interval: { repeatInterval: { number, unit }, startTimestamp },
});

const schedule: ListSchedule = {
  id: "company",
  isActive: true,
  location: null,
  displayTimes: [timeAt("a")],
  daysToRepeat: onDays(...DAYS_OF_THE_WEEK),
  monthsToRepeat: ["MAY"],
};

test.each([
  [schedule.daysToRepeat, "Daily", "", "Daily"],
  [onDays("SUNDAY", "MONDAY"), "Weekly", ", on Sun, Mon", "Weekly on Mon, Sun"],
  [
    { ...nothing, daysOfTheMonth: ["DAY_22", "DAY_1"] },
    "Monthly",
    ", on the 22nd, 1st",
    "Monthly on 1st, 22nd",
  ],
  [every(1, "WEEK"), "Custom", ", every 1 week", "Every 1 weeks"],
  [every(3, "DAY"), "Custom", ", every 3 days", "Every 3 days"],
  [nothing, "Custom", "", "Every 1 days"],
] as const)("%j is told in words", (days, type, suffix, text) => {
  expect(getFrequencyType(days)).toBe(type);
  expect(getFrequencySuffix(days)).toBe(suffix);
  expect(getRepeatText(readRepeatOption(days))).toBe(text);
});

const morning = onLocalDay("2026-03-11").hour(6).minute(15);

test.each([
  [{ type: "Weekly", days: [1, 3] }, onDays("MONDAY", "WEDNESDAY")],
  [{ type: "Monthly", days: [2, 31] }, { daysOfTheMonth: ["DAY_2", "DAY_31"] }],
  [
    { type: "Custom", count: 3, unit: "WEEK" },
    { interval: { repeatIntervalNumber: 3, repeatIntervalUnit: "WEEK", startTimestamp: morning.unix() } },
  ],
] as const)("%j is sent as one of three", (option, data) => {
  expect(getDaysToRepeatData(option, morning)).toEqual({ ...nothing, ...data });
});

test("days that are kept are those that were read, and an interval counts from the same day", () => {
  const firstMonday = { ...nothing, daysOfTheWeek: { days: ["MONDAY"], weeksInMonth: ["WEEK_1"] } } as const;
  expect(keepDaysToRepeat(firstMonday, { hour: 9, minute: 0 })).toEqual(firstMonday);
  const { interval } = keepDaysToRepeat(every(2, "WEEK", morning.unix()), { hour: 21, minute: 30 });
  expect(interval).toMatchObject({ repeatIntervalNumber: 2, repeatIntervalUnit: "WEEK" });
  expect(fromSeconds(interval?.startTimestamp ?? 0).format("YYYY-MM-DD HH:mm")).toBe("2026-03-11 21:30");
});

test("a location's schedules stand in place of the company's, with a row for each time", () => {
  const own = {
    ...schedule,
    id: "own",
    location: { id: "here" },
    displayTimes: [timeAt("a"), timeAt("b", false), timeAt("c")],
  };
  expect(filterOutHigherLevelSchedules([schedule])).toEqual([schedule]);
  expect(filterOutHigherLevelSchedules([schedule, own])).toEqual([own]);
  const off = { ...schedule, displayTimes: [timeAt("off", false)] };
  const rows = getFlattenedSchedules([own, off, { ...schedule, displayTimes: [] }]);
  expect(rows.map(({ key, displayTimes }) => [key, displayTimes.length])).toEqual([
    ["owna", 1],
    ["ownc", 1],
    ["companyoff", 1],
    ["company", 0],
  ]);
});

test("a countdown of nothing is never", () => {
  expect(getFormattedCountDownTime({ time: 2, unit: "DAY" })).toEqual([2, "Days"]);
  expect(getCountDownTime([2, "Months"])).toEqual({ time: 2, unit: "MONTH" });
  expect([getFormattedCountDownTime({ time: 0, unit: "DAY" }), getCountDownTime([0, "Hours"])]).toEqual([
    null,
    null,
  ]);
});

test("the other times of a schedule are each made once, however often that fails", async () => {
  const group = { displayTimes: [timeAt("a"), timeAt("b"), timeAt("c"), timeAt("d")] };
  const done = new Set<string>();
  const made: string[] = [];
  let left = 1;
  const create = async ({ id }: { readonly id: string }) => {
    if (left === 0) throw new Error("Server error");
    left -= 1;
    made.push(id);
  };
  await expect(splitGroup(group, "b", done, create)).rejects.toThrow("Server error");
  left = 9;
  await splitGroup(group, "b", done, create);
  expect(made).toEqual(["a", "c", "d"]);
});
