/*
 * Builds schedules from a few events and checks the weeks, days, cards and hour totals that come
 * out. Events are placed by hours counted from the midnight that begins Wed, Mar 11, so hour 33 is
 * Thursday at 9:00. `build` wraps them the way the query delivers them, for the person "ana", and
 * the tests read the result by week or, through `daysOf`, as one row of days. One test leaves that
 * fixed week for the two Sundays on which the clocks change, and there sets both the zone and the
 * clock itself.
 */
import { afterEach, expect, test, vi } from "vitest";
import { WeekdayNumber } from "../../core/time/calendar";
import { driveClock } from "../../testing/clock";
import { atHour, shiftAt } from "../../testing/shifts";
import { getLastScheduleDay } from "./events";
import type { ScheduleEvent, ScheduleShift } from "./records";
import { buildStructuredSchedule, extractShiftIdsFromSchedule, getScheduleShiftById } from "./weeks";

const time = driveClock();
// The time zone is stubbed for the whole process, so it has to be put back or later tests would
// count their days in Denver.
afterEach(() => vi.unstubAllEnvs());

const timeOff = (start: number, end: number, fields: object = {}): ScheduleEvent => ({
  scheduleAvailability: {
    id: `off ${start}`,
    type: "TIMEOFF",
    isApproved: true,
    startTimestamp: start,
    endTimestamp: end,
    ...fields,
  },
});

const build = (
  events: readonly (ScheduleEvent | ScheduleShift)[],
  lastScheduleDay: number | null = null,
  weekStartsOn: WeekdayNumber = WeekdayNumber.Monday,
) => {
  // A shift has its `id` at the top, while time off carries it inside `scheduleAvailability`. That
  // tells the two apart: shifts still need their `scheduleShift` wrapper, time off is a node
  // already.
  const edges = events.map((event) => ({ node: "id" in event ? { scheduleShift: event } : event }));
  return buildStructuredSchedule({
    allScheduleEvents: { edges },
    lastScheduleDay,
    personId: "ana",
    weekStartsOn,
  });
};

const daysOf = (weeks: ReturnType<typeof build>) => weeks.flatMap(({ data }) => data);

test("puts each shift on the day on which it begins, in weeks from the last one on", () => {
  const night = shiftAt(22, 30);
  // Given out of order on purpose, since the days and the ids below are expected by start time.
  // Hour 48 is Friday, the last published day, so this week runs from Monday to Friday.
  const weeks = build([shiftAt(33, 41), night, shiftAt(8, 12)], atHour(48));
  // The 20 hours are 8 + 8 + 4. The night shift counts in full on Wednesday, though it ends on
  // Thursday at 6:00.
  expect(weeks.map(({ title, totalHoursOfWeek, data }) => [title, totalHoursOfWeek, data.length])).toEqual([
    ["Last Week", 0, 7],
    ["This Week", 20, 5],
  ]);
  const shifts = weeks[1]!.data.map((day) => [day.title, day.shifts.map(({ id }) => id)]);
  expect(shifts.slice(1, 4)).toEqual([
    ["Tue, Mar 10", []],
    ["Wed, Mar 11", ["8-12", "22-30"]],
    ["Thu, Mar 12", ["33-41"]],
  ]);
  expect(extractShiftIdsFromSchedule(weeks)).toEqual([
    "family of 8-12",
    "family of 22-30",
    "family of 33-41",
  ]);
  // The lookup goes by `parentId` ("family of 22-30"), not by the shift's own `id`.
  expect(getScheduleShiftById(night.parentId, weeks)?.id).toBe(night.id);
});

test("shows the other shift of a trade, whose hours don't count, and leaves out what lies before the first day", () => {
  const [ana, ben] = [{ id: "ana" }, { id: "ben", firstName: "Ben" }];
  const trade = (requestedShift: ScheduleShift) => ({
    id: "trade",
    originalShiftOwner: ana,
    requestedShiftOwner: ben,
    requestedShift,
  });
  const later = shiftAt(32, 40, { person: ben });
  // Hour -400 lies more than 16 days back, before the Monday of last week with which the schedule
  // begins, so this shift gets no card.
  const past = shiftAt(-400, -392, { person: ben });
  const weeks = build([
    shiftAt(12, 16, { swapRequest: trade(later) }),
    shiftAt(18, 20, { swapRequest: trade(past) }),
  ]);
  expect(daysOf(weeks).flatMap(({ shifts }) => shifts.map(({ id, cardStatus }) => [id, cardStatus]))).toEqual(
    [
      ["12-16", "tradePending"],
      ["18-20", "tradePending"],
      ["32-40", "ghostTrade"],
    ],
  );
  // Ana's own shifts make 4 + 2 hours. Ben's 8 hours from 32 to 40 would make it 14.
  expect(weeks[1]?.totalHoursOfWeek).toBe(6);
});

test("three days off read as three, and only what is approved time off counts", () => {
  const days = daysOf(
    build(
      [
        timeOff(atHour(0), atHour(72)),
        timeOff(atHour(96), atHour(120), { isApproved: null }),
        timeOff(atHour(120), atHour(144), { type: "PREFERRED" }),
      ],
      atHour(144),
    ),
  );
  expect(days.filter(({ hasTimeOff }) => hasTimeOff).map(({ title }) => title)).toEqual([
    "Wed, Mar 11",
    "Thu, Mar 12",
    "Fri, Mar 13",
  ]);
});

test("goes on to the last shift, past the last published day only with days that have one", () => {
  // Hour 104 is Sunday, Mar 15, and hour 368 is Thursday, Mar 26. The week between them has no
  // shift and doesn't appear.
  const read = (lastScheduleDay: number | null) =>
    build([shiftAt(104, 108), shiftAt(368, 376)], lastScheduleDay).map(({ title, data }) => [
      title,
      data.length,
      data.at(-1)?.title,
    ]);
  const [lastWeek, later] = [
    ["Last Week", 7, "Sun, Mar 8"],
    ["Mar 23 – Mar 29", 1, "Thu, Mar 26"],
  ];
  // Published up to Friday, this week has five days plus the Sunday with a shift; Saturday is left
  // out. With nothing published, only that Sunday remains, yet last week keeps its seven days.
  expect(read(atHour(48))).toEqual([lastWeek, ["This Week", 6, "Sun, Mar 15"], later]);
  expect(read(null)).toEqual([lastWeek, ["This Week", 1, "Sun, Mar 15"], later]);
});

test("there are no weeks without published days and shifts", () => {
  expect(build([])).toEqual([]);
  expect(
    buildStructuredSchedule({
      allScheduleEvents: null,
      lastScheduleDay: null,
      personId: "ana",
      weekStartsOn: 0,
    }),
  ).toEqual([]);
});

test.each([
  ["forward", "2026-03-08", 7],
  ["back", "2026-11-01", 9],
])("a week in which clocks go %s has its days and hours", (_way, sunday, hours) => {
  vi.stubEnv("TZ", "America/Denver");
  // A date and time without an offset is read in the local zone, so this follows the stub above.
  // It gives seconds, while the clock is set in milliseconds.
  const at = (text: string) => new Date(`${sunday}T${text}`).getTime() / 1000;
  time.set(at("12:00") * 1000);
  // Midnight to 8:00 spans the change of clocks, which makes it 7 or 9 hours long.
  const night = shiftAt(0, 0, { startTimestamp: at("00:00"), endTimestamp: at("08:00") });
  // When clocks go back, 23:30 comes 24.5 hours after midnight. Days cut at a fixed 24 hours would
  // put this shift on Monday.
  const late = shiftAt(0, 1, { startTimestamp: at("23:30"), endTimestamp: at("23:59") });
  const lastDay = new Date(at("12:00") * 1000 + 6 * 86_400_000).setHours(0, 0, 0, 0) / 1000;
  const [, week, ...more] = build([night, late], lastDay, WeekdayNumber.Sunday);
  expect(more).toEqual([]);
  // Adding 24 hours to Sunday's midnight would give 1:00 or 23:00 here instead of 0.
  expect(week?.data.map(({ timestamp }) => new Date(timestamp * 1000).getHours())).toEqual(Array(7).fill(0));
  expect(week?.data[0]?.shifts).toHaveLength(2);
  expect(week?.totalHoursOfWeek).toBeCloseTo(hours + 29 / 60, 1);
});

test("the last published day is the latest that has a date", () => {
  const days = (...timestamps: readonly (number | null)[]) => ({
    edges: timestamps.map((dayTimestamp) => ({ node: { dayTimestamp } })),
  });
  expect(getLastScheduleDay(days(5, 9, null, 7))).toBe(9);
  expect(getLastScheduleDay(days(null))).toBeNull();
  expect(getLastScheduleDay(null)).toBeNull();
});
