/*
 * Checks on which days a schedule makes lists, and at what times these show, fall due and expire.
 * The cases change single fields of one schedule that shows a list at six on all days, and run it
 * through `listsOn` for the days of a month in 2026. Dates are built in local time, as `listsOn`
 * does it.
 */
import { expect, test } from "vitest";
import { DAYS_OF_THE_WEEK, WEEKS_IN_MONTH } from "../../app/core/time/calendar";
import { enums } from "../../app/graphql/types/enums";
import { type ListSchedule, listsOn } from "./listSchedules";

const sixOClock = { id: "six", hour: 6, minute: 0 };
const schedule: ListSchedule = {
  id: "schedule",
  listTemplateId: "opening",
  isActive: true,
  isOwn: true,
  displayTimes: [sixOClock],
  daysToRepeat: { daysOfTheWeek: { days: DAYS_OF_THE_WEEK, weeksInMonth: WEEKS_IN_MONTH } },
  monthsToRepeat: Object.values(enums.MonthEnum),
  since: 0,
};

/** The days of a month on which the schedule makes a list. */
const datesOf = (month: number, changes: Partial<ListSchedule>) =>
  Array.from({ length: new Date(2026, month + 1, 0).getDate() }, (_, at) => at + 1).filter(
    (date) => listsOn(new Date(2026, month, date), { ...schedule, ...changes }).length > 0,
  );

const every = (number: number, unit: "DAY" | "WEEK", start: Date) => ({
  interval: { repeatInterval: { number, unit }, startTimestamp: start.getTime() / 1000 },
});

// The second column counts months from 0, so 2 is March. In February the 30th and 31st both fall
// back to the 28th, which is listed once. Two weeks from 23 February lead to 9 and 23 March, 14
// and 28 days later.
test.each([
  ["on the first Monday", 2, { daysOfTheWeek: { days: ["MONDAY"], weeksInMonth: ["WEEK_1"] } }, [2]],
  [
    "on weekdays",
    1,
    { daysOfTheWeek: { days: ["MONDAY", "FRIDAY"], weeksInMonth: WEEKS_IN_MONTH } },
    [2, 6, 9, 13, 16, 20, 23, 27],
  ],
  ["on days that a short month lacks", 1, { daysOfTheMonth: ["DAY_1", "DAY_30", "DAY_31"] }, [1, 28]],
  // Most places change their clocks in March. The start's time of day doesn't matter.
  ["every two weeks", 2, every(2, "WEEK", new Date(2026, 1, 23, 23, 30)), [9, 23]],
  ["every ten days, from its start on", 2, every(10, "DAY", new Date(2026, 2, 5, 0, 15)), [5, 15, 25]],
  ["never without days", 2, {}, []],
])("lists are made %s", (_, month, daysToRepeat, dates) => {
  expect(datesOf(month, { daysToRepeat })).toEqual(dates);
});

test("only in its months, and not for times before its last change", () => {
  expect(datesOf(2, { monthsToRepeat: [enums.MonthEnum.APRIL] })).toEqual([]);
  // One minute after six on the 29th: that day's list is too early by a minute, so the 30th is the
  // first.
  const since = new Date(2026, 2, 29, 6, 1).getTime() / 1000;
  expect(datesOf(2, { since })).toEqual([30, 31]);
});

test("countdowns begin when the list shows", () => {
  const time = {
    ...sixOClock,
    timeToComplete: { time: 90, unit: "MINUTE" },
    timeToExpire: { time: 1, unit: "MONTH" },
  };
  const [list] = listsOn(new Date(2026, 0, 31), { ...schedule, displayTimes: [time] });
  // 90 minutes after 6:00 is 7:30, and a month after 31 January ends on 28 February. If no list
  // were made, the dates would be invalid and the test would fail.
  expect([list?.shows, list?.due, list?.expires].map((seconds) => new Date(Number(seconds) * 1000))).toEqual([
    new Date(2026, 0, 31, 6, 0),
    new Date(2026, 0, 31, 7, 30),
    new Date(2026, 1, 28, 6, 0),
  ]);
});
