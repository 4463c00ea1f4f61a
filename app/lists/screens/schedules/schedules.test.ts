/*
 * Checks the schedule logic without a screen or a server: words for repeat days, the data sent for
 * them, rows, countdowns and the replacing of one time among several. Small builders make
 * schedules in the server's shape, and the tests vary one part of them. The clock stands at a
 * moment when the location already has the next date, so a mix-up of time zones changes the
 * results. The last two tables follow the path of a save: findOpened gives a place, and
 * replaceTime turns it into what is written.
 */
import { expect, test } from "vitest";
import { inZone } from "../../../core/time";
import { DAYS_OF_THE_WEEK, WEEKS_IN_MONTH } from "../../../core/time/calendar";
import { driveClock } from "../../../testing/clock";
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
import { findOpened, readPlan, replaceTime, type SchedulePlan } from "./schedulePlan";

const never = { timeToComplete: null, timeToExpire: null };
const timeAt = (id: string, isActive = true) => ({ id, isActive, hour: 6, minute: 0, ...never });

/**
 * The builders below spread this and fill one of the three parts, as the server does.
 */
const nothing = { daysOfTheWeek: null, daysOfTheMonth: null, interval: null };
const onDays = (...days: readonly (typeof DAYS_OF_THE_WEEK)[number][]) => ({
  ...nothing,
  daysOfTheWeek: { days, weeksInMonth: WEEKS_IN_MONTH },
});
/**
 * `startTimestamp` counts seconds, not milliseconds.
 */
const every = (number: number, unit: "DAY" | "WEEK", startTimestamp = 0) => ({
  ...nothing,
  interval: { repeatInterval: { number, unit }, startTimestamp },
});

/**
 * No location makes this a company schedule. MAY alone differs from the default of all months, so
 * a test can tell whether the months were carried over.
 */
const schedule: ListSchedule = {
  id: "company",
  isActive: true,
  location: null,
  displayTimes: [timeAt("a")],
  daysToRepeat: onDays(...DAYS_OF_THE_WEEK),
  monthsToRepeat: ["MAY"],
};

// The second and third rows give days out of order on purpose: the suffix keeps that order, while
// the text made from the option is sorted. The last row has no days at all and falls back to every
// 1 day.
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

const HERE = "Pacific/Auckland";
/** At the location. Where the device is, it is still the day before. */
const MORNING = Date.parse("2026-03-11T06:15:00+13:00");
// 06:15 on 11 March in Auckland is 17:15 on 10 March in UTC.
driveClock(MORNING);
const atLocation = (seconds = 0) => inZone(seconds, HERE).format("YYYY-MM-DD HH:mm");

// The display time below equals the clock, 6:15, so the interval must start exactly at MORNING,
// divided by 1000 for seconds. Taking the date from UTC would give a start one day too early.
test.each([
  [{ type: "Weekly", days: [1, 3] }, onDays("MONDAY", "WEDNESDAY")],
  [{ type: "Monthly", days: [2, 31] }, { daysOfTheMonth: ["DAY_2", "DAY_31"] }],
  [
    { type: "Custom", count: 3, unit: "WEEK" },
    { interval: { repeatIntervalNumber: 3, repeatIntervalUnit: "WEEK", startTimestamp: MORNING / 1000 } },
  ],
] as const)("%j is sent as one of three", (option, data) => {
  expect(getDaysToRepeatData(option, { hour: 6, minute: 15 }, HERE)).toEqual({ ...nothing, ...data });
});

// The first Monday of a month has no matching option, so it would turn into every Monday if it
// were rebuilt from one. The interval moves from 06:15 to 21:30 but stays on 11 March at the
// location.
test("days that are kept are those that were read, and an interval counts from the same day there", () => {
  const firstMonday = { ...nothing, daysOfTheWeek: { days: ["MONDAY"], weeksInMonth: ["WEEK_1"] } } as const;
  expect(keepDaysToRepeat(firstMonday, { hour: 9, minute: 0 }, HERE)).toEqual(firstMonday);
  const { interval } = keepDaysToRepeat(every(2, "WEEK", MORNING / 1000), { hour: 21, minute: 30 }, HERE);
  expect(interval).toMatchObject({ repeatIntervalNumber: 2, repeatIntervalUnit: "WEEK" });
  expect(atLocation(interval?.startTimestamp)).toBe("2026-03-11 21:30");
});

// The inactive time `b` gets no row beside two others. A schedule with a single time keeps its row
// even when that time is inactive, and one without times gets a row whose key is the bare id.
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

// A count of 0 becomes null in both directions, and units change between "DAY" and "Days".
test("a countdown of nothing is never", () => {
  expect(getFormattedCountDownTime({ time: 2, unit: "DAY" })).toEqual([2, "Days"]);
  expect(getCountDownTime([2, "Months"])).toEqual({ time: 2, unit: "MONTH" });
  expect([getFormattedCountDownTime({ time: 0, unit: "DAY" }), getCountDownTime([0, "Hours"])]).toEqual([
    null,
    null,
  ]);
});

const at = (hour: number, id = `at ${hour}`) => ({ ...timeAt(id), hour });
/**
 * Noon is the time that gets opened, with a neighbour on either side, so both the order and the
 * kept times can be seen.
 */
const group = { ...schedule, id: "group", displayTimes: [at(6), at(12), at(18)] };
const opened = { displayTime: group.displayTimes[1], listSchedule: group };
const asOpened = readPlan(opened);
const atOne: SchedulePlan = { ...asOpened, displayTime: { hour: 13, minute: 0 } };
/** The server gives all times new ids with every change. */
const changedTo = (...hours: readonly number[]) => ({
  ...group,
  displayTimes: hours.map((hour) => at(hour, `new ${hour}`)),
});
/**
 * The default turns a missing list into [], by which a replacement without a separated schedule
 * can be compared too.
 */
const hoursOf = (times: readonly { readonly hour: number }[] = []) => times.map(({ hour }) => hour);

// Moving noon to 13 puts it back between 6 and 18. With other days it can't stay in the same
// schedule, so 6 and 18 remain and 13 goes into a new one with the same months.
test.each([
  ["moved", atOne, { changed: [6, 13, 18], separated: [] }],
  ["deleted", null, { changed: [6, 18], separated: [] }],
  [
    "given other days",
    { ...atOne, repeatOption: { type: "Weekly", days: [1] } },
    { changed: [6, 18], separated: [13] },
  ],
] as const)("one time of three is %s in one request", (_, plan, expected) => {
  const place = findOpened([group], opened, []);
  const written = place && replaceTime(place, plan, HERE);
  expect(written?.changed).toMatchObject({ listScheduleId: "group", monthsToRepeat: ["MAY"] });
  expect({
    changed: hoursOf(written?.changed.displayTimes),
    separated: hoursOf(written?.separated?.displayTimes),
  }).toEqual(expected);
});

// Ids of times are of no use here, so a time is recognised by its values. In the second row noon
// is gone, but 13 matches the plan that was sent, which leaves 6 and 18 as the others. In the
// third, 11 matches neither. In the last the hours agree, but Weekly on Monday isn't Daily.
test.each([
  ["others were changed beside it", changedTo(7, 12), [], [7]],
  ["an earlier try has changed it", changedTo(6, 13, 18), [atOne], [6, 18]],
  ["somebody else has changed it", changedTo(6, 11, 18), [atOne], undefined],
  ["somebody else has changed its days", { ...group, daysToRepeat: onDays("MONDAY") }, [], undefined],
])("a time that was opened before %s", (_, now, sent, others) => {
  const place = findOpened([schedule, now], opened, sent);
  expect(place && hoursOf(place.others)).toEqual(others);
});
