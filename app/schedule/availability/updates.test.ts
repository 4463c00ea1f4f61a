/*
 * Follows a week of availability from the form to what is sent to the server, together with the
 * checks and helpers around it. One sample week serves most of the tests: it has a range shared by
 * two days, a free day with a leftover reason and a day off. The default arguments describe
 * somebody entering a new week for themselves, and tests override what they are about. Business
 * days start at 4 here unless a test says otherwise.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import {
  checkWeekDaysForMissingReasons,
  checkWeekForInvertedTimeRange,
  getPreviousDayTimeRanges,
  renewDaysOff,
} from "./checkWeek";
import type { TimeRange, WeekAvailability } from "./records";
import { determineStartTimestampBasedOnMinAndOriginal } from "./startDates";
import { generateTimeLabelsAndValues } from "./timeOptions";
import { setUpAllDayTimeRange, timeRangeToTimestampRange, UNAVAILABLE_TIME_RANGE } from "./timeRanges";
import {
  buildAvailabilityGroupToCreateOrUpdate,
  buildExceptionScheduleAvailabilitiesToCreate,
} from "./writeAvailability";

driveClock();

/**
 * Runs from 4:00 to 3:59 on the next day of the calendar.
 */
const ALL_DAY = setUpAllDayTimeRange(4);
/**
 * Has the same hours as the free day and differs only in type, so a check that looks at hours
 * alone would mistake it for one.
 */
const DAY_OFF: TimeRange = { ...ALL_DAY, type: "UNAVAILABLE" };
/** Two days have this range from one record of the server. */
const evening: TimeRange = {
  startHour: 21,
  startMinute: 30,
  endHour: 1,
  endMinute: 30,
  type: "PREFERRED",
  requestId: "evenings",
  repetitionTimeId: "from half past nine",
};
/**
 * Monday and Tuesday hold the very same range with the same ids, which is how one record that
 * names two days is read.
 */
const week: WeekAvailability = [
  { weekdayNumber: 1, timeRangesOnDay: [evening], reason: "School" },
  { weekdayNumber: 2, timeRangesOnDay: [evening], reason: "School" },
  { weekdayNumber: 3, timeRangesOnDay: [ALL_DAY], reason: "Said before the day became free" },
  { weekdayNumber: 4, timeRangesOnDay: [DAY_OFF], reason: "Other job" },
];
const given = {
  allowPreferred: true,
  dayStartHour: 4,
  isEditFlow: false,
  proxyModeForPersonId: undefined,
  scheduleAvailabilityGroupId: undefined,
  startTimestamp: 1000,
  weekAvailability: week,
};

test("a new week is sent with one entry for each range", () => {
  const sent = buildAvailabilityGroupToCreateOrUpdate(given);
  // From 21:30 to 1:30 are 240 minutes. A whole day has 1439, not 1440, because it ends at the
  // minute before the next one.
  const evenings = { startTime: "21:30", timeToEnd: 240, timeToEndScale: "MINUTES" };
  const allDay = { startTime: "04:00", timeToEnd: 1439, timeToEndScale: "MINUTES" };
  const on = (day: string, time: object) => ({ daysOfWeek: [day], repetitionTimes: [time] });
  // The strict comparison also fails on keys that are present but undefined. So the evenings must
  // go out without the ids that their range carries, and Wednesday without its leftover reason.
  expect(sent).toStrictEqual({
    scheduleAvailabilities: [
      { reason: "School", allDay: false, repetition: on("MONDAY", evenings), type: "PREFERRED" },
      { reason: "School", allDay: false, repetition: on("TUESDAY", evenings), type: "PREFERRED" },
      { allDay: true, repetition: on("WEDNESDAY", allDay), type: "AVAILABLE" },
      { reason: "Other job", allDay: true, repetition: on("THURSDAY", allDay), type: "UNAVAILABLE" },
    ],
    startTimestamp: 1000,
  });
});

test("a changed week keeps the server's records, each for one entry", () => {
  const { id, scheduleAvailabilities } = buildAvailabilityGroupToCreateOrUpdate({
    ...given,
    allowPreferred: false,
    isEditFlow: true,
    scheduleAvailabilityGroupId: "group",
  });
  expect(id).toBe("group");
  // Monday comes first and keeps the record. Tuesday carries the same id but has to go out as a
  // new entry, or two entries would claim one record.
  expect(scheduleAvailabilities.map((entry) => entry.id)).toEqual([
    "evenings",
    undefined,
    undefined,
    undefined,
  ]);
  // The times inside the entries follow the same rule as the entries themselves.
  expect(scheduleAvailabilities.map(({ repetition }) => repetition.repetitionTimes[0]?.id)).toEqual([
    "from half past nine",
    undefined,
    undefined,
    undefined,
  ]);
  // The range was entered as preferred, but preferring is not allowed in this call, so it is sent
  // as plainly available.
  expect(scheduleAvailabilities[0]?.type).toBe("AVAILABLE");
});

test.each([
  [false, { isApproved: true, personId: "ben" }],
  [true, { id: "group", isApproved: true }],
])(
  "what a manager enters for somebody is approved; with a change of a week being %s",
  (isEditFlow, expected) => {
    // Takes out what the tests above cover. The strict comparison of the rest shows that a new
    // week names the person and a changed one names the group, but neither names both.
    const {
      scheduleAvailabilities: _,
      startTimestamp: __,
      ...rest
    } = buildAvailabilityGroupToCreateOrUpdate({
      ...given,
      isEditFlow,
      proxyModeForPersonId: "ben",
      scheduleAvailabilityGroupId: isEditFlow ? "group" : undefined,
    });
    expect(rest).toStrictEqual(expected);
  },
);

test("an exception is sent whole, and as preferred as it was entered", () => {
  // No ids are expected here even though the range has them, and the type stays preferred, as this
  // function is given no setting that could forbid it.
  const [first] = buildExceptionScheduleAvailabilitiesToCreate({
    dayStartHour: 4,
    exceptionWeekFrequency: 3,
    weekAvailability: week,
  });
  expect(first).toStrictEqual({
    reason: "School",
    allDay: false,
    repetition: {
      daysOfWeek: ["MONDAY"],
      intervalAmount: 3,
      repetitionTimes: [{ startTime: "21:30", timeToEnd: 240, timeToEndScale: "MINUTES" }],
    },
    type: "PREFERRED",
  });
});

test("each day that is not free all day needs a reason, if only of blanks", () => {
  // Wednesday is free all day and Thursday has a reason, so nothing is reported, and that is
  // undefined rather than a list.
  expect(checkWeekDaysForMissingReasons(4, week)).toBeUndefined();
  // Monday's single blank is accepted as a reason. Wednesday needs none, so only the second and
  // fourth day get an error.
  const without = week.map((day, index) => ({ ...day, reason: index === 0 ? " " : "" }));
  expect(checkWeekDaysForMissingReasons(4, without)?.map(({ reasonError }) => reasonError)).toEqual([
    undefined,
    "* Required",
    undefined,
    "* Required",
  ]);
});

test("a day off fits every start of the day, hours that somebody can see wait for them", () => {
  const midnight = setUpAllDayTimeRange(0);
  const off = { weekdayNumber: 1, timeRangesOnDay: [{ ...midnight, type: "UNAVAILABLE" }] } as const;
  const free = { weekdayNumber: 2, timeRangesOnDay: [midnight] } as const;
  // These hours were made for days from midnight on. In a day from 4 on, 0:00 counts as hour 24
  // and lies after 23:59, so the range is inverted.
  expect(checkWeekForInvertedTimeRange(4, [off])).toBe(true);
  // Only the day off moves to 4:00 to 3:59. The free day keeps hours that no longer fit, for
  // somebody to correct.
  expect(renewDaysOff(4, [off, free])).toEqual([{ ...off, timeRangesOnDay: [DAY_OFF] }, free]);
  const marked = [{ weekdayNumber: 1, timeRangesOnDay: [UNAVAILABLE_TIME_RANGE] }] as const;
  // The marker lies within one hour and is never inverted, so it stays as it is.
  expect(renewDaysOff(4, marked)).toEqual(marked);
});

test("the day after takes over hours, not the server's records of them", () => {
  const { requestId: _, repetitionTimeId: __, ...hours } = evening;
  // The strict comparison makes sure that the ids are gone and not just undefined. With them, the
  // copied hours would point to the other day's record.
  expect(getPreviousDayTimeRanges(week, 1)).toStrictEqual([hours]);
  // The first day has none before it, and the last day of the week does not stand in.
  expect(getPreviousDayTimeRanges(week, 0)).toEqual([]);
});

test("all times of a business day can be chosen, and those that a range has already", () => {
  const odd: TimeRange = { startHour: 9, startMinute: 7, endHour: 2, endMinute: 0, type: "AVAILABLE" };
  const { labels, values } = generateTimeLabelsAndValues(4, odd);
  // There are 96 quarters of an hour, the last minute 3:59 and the odd 9:07, which makes 98. The
  // end at 2:00 is a quarter already and is not offered twice.
  expect([labels[0], labels.at(-1), labels.length]).toEqual(["4:00 AM", "3:59 AM", 98]);
  // Both ends of the range must be found among the values, or the label would be undefined.
  expect(timeRangeToTimestampRange(odd, 4).map((time) => labels[values.indexOf(time)])).toEqual([
    "9:07 AM",
    "2:00 AM",
  ]);
});

test("a start that was chosen before stays while it can", () => {
  const choose = determineStartTimestampBasedOnMinAndOriginal;
  // The earliest start comes first, then the former one: 4 is too early for 5, while 5 itself
  // still counts.
  expect([choose(5, undefined), choose(5, 4), choose(5, 5)]).toEqual([undefined, undefined, 5]);
});
