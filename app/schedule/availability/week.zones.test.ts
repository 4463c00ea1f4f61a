/*
 * Covers the life of a week of availability: reading it from the server, editing its ranges,
 * checking them, putting them into words and comparing days. Ranges are written as short text and
 * turned into objects and back by two helpers, so that tables stay readable. The first group sends
 * hours through the server's form and back on days when clocks change, and expects the hours that
 * were entered. The later tests mostly use a business day from 4 on, in which hours before 4
 * belong to the end of the day.
 */
import { afterEach, describe, expect, test, vi } from "vitest";
import { driveClock } from "../../testing/clock";
import { ScheduleAvailabilityType } from "../enums";
import {
  addTimeRange,
  deleteTimeRange,
  toggleIsAvailableOnDay,
  toggleIsPreferredTimeRange,
} from "./changeDay";
import { checkIfShouldShowWarningMessage } from "./checkWeek";
import { enhanceTimeRanges } from "./compareDays";
import type { TimeRange } from "./records";
import { exceptionWeekFrequencyToString, getAvailabilityBottomHeaderText, stringifyTimeRange } from "./texts";
import {
  calculateMinuteDurationOfTimeRange,
  checkIfTimeRangeIsAllDay,
  checkTimeRangeForInvertedTimes,
  checkTimeRangeForOverlapsOnDay,
  convertHourAndMinuteTo24HrString,
  getShouldRequireReasonForDay,
  setUpAllDayTimeRange,
  UNAVAILABLE_TIME_RANGE,
} from "./timeRanges";
import {
  buildWeekAvailabilityFromRepetitions,
  setUpWeekAvailabilityMap,
  sortDayNumbersStartingFromMonday,
  sortTimeRanges,
} from "./week";

const { Available, Preferred, Unavailable } = ScheduleAvailabilityType;

/** Reads a range such as "9:00-17:30". */
const range = (text: string, type: TimeRange["type"] = Available): TimeRange => {
  // Splits at colons and the dash alike, so "9:00-17:30" gives 9, 0, 17 and 30.
  const [startHour = 0, startMinute = 0, endHour = 0, endMinute = 0] = text.split(/[-:]/).map(Number);
  return { startHour, startMinute, endHour, endMinute, type };
};
/**
 * Numbers are not padded, so 9:00 reads "9:0" in the expectations. The type is added only when it
 * is not the usual one, and ids are left out.
 */
const write = ({ startHour, startMinute, endHour, endMinute, type }: TimeRange) =>
  `${startHour}:${startMinute}-${endHour}:${endMinute}${type === Available ? "" : ` ${type}`}`;

/** A record of the server, with the times of each range. */
const availability = (
  id: string,
  days: readonly string[],
  ranges: readonly TimeRange[],
  reason?: string,
) => ({
  id,
  reason,
  type: ranges[0]?.type,
  repetition: {
    daysOfTheWeek: days,
    repetitionTimes: ranges.map((one, at) => ({
      id: `${id}-${at}`,
      startTime: convertHourAndMinuteTo24HrString(one.startHour, one.startMinute),
      timeToEnd: calculateMinuteDurationOfTimeRange(one),
      timeToEndScale: "MINUTES",
    })),
  },
});

const time = driveClock();
// Puts the zone back, so that it doesn't reach tests that set none.
afterEach(() => vi.unstubAllEnvs());

// Moments are in UTC, while the tests run in New York. There 06:30Z on 8 March is 1:30, half an
// hour before clocks go forward, and 03:30Z is still 22:30 on the 7th. Likewise 05:30Z on 1
// November is the first 1:30 of that day.
describe.each([
  ["an ordinary day", "2026-03-11T12:00Z"],
  ["the day on which clocks go forward", "2026-03-08T06:30Z"],
  ["the evening before", "2026-03-08T03:30Z"],
  ["the day on which clocks go back", "2026-11-01T05:30Z"],
  ["the evening before that", "2026-11-01T02:30Z"],
])("on %s", (_name, now) => {
  // The hours are picked to hit the change: 2:30 doesn't exist on 8 March and 1:30 comes twice on
  // 1 November. Lengths must stay those of the clock face, so 1:30 to 3:30 is 120 minutes on
  // either day.
  test.each([
    [0, "1:30-3:30", "1:30 AM – 3:30 AM", 120],
    [0, "2:30-9:00", "2:30 AM – 9:00 AM", 390],
    [4, "21:30-1:30", "9:30 PM – 1:30 AM", 240],
    [4, "22:00-2:30", "10:00 PM – 2:30 AM", 270],
    [0, "0:00-23:59", "All day", 1439],
    [4, "4:00-3:59", "All day", 1439],
    [23, "23:00-22:59", "All day", 1439],
  ])(
    "with a day from %i on, %s is saved, shown and compared as it was entered",
    (dayStartHour, text, shown, minutes) => {
      vi.stubEnv("TZ", "America/New_York");
      time.set(Date.parse(now));
      const entered = range(text);
      // Only the start and the length are sent, so the end that comes back has been worked out
      // anew.
      const sent = availability("one", ["SUNDAY"], [entered]);
      // No prepared map is passed, so the named Sunday is the only day.
      const [day] = buildWeekAvailabilityFromRepetitions({ scheduleAvailabilities: [sent] });
      expect(sent.repetition.repetitionTimes[0]?.timeToEnd).toBe(minutes);
      expect(day?.timeRangesOnDay.map(write)).toEqual([write(entered)]);
      expect(stringifyTimeRange(entered, dayStartHour)).toBe(shown);
      expect(checkTimeRangeForInvertedTimes(entered, dayStartHour)).toBe(false);
      expect(checkIfTimeRangeIsAllDay(entered, dayStartHour)).toBe(shown === "All day");
    },
  );
});

test("a week has all days in the company's order, and a marker where somebody can't work", () => {
  const week = buildWeekAvailabilityFromRepetitions({
    initialWeekAvailabilityMap: setUpWeekAvailabilityMap(1),
    scheduleAvailabilities: [
      availability("both", ["TUESDAY", "MONDAY"], [range("14:00-18:00"), range("8:00-12:00")], "School"),
      availability("later", ["MONDAY"], [range("20:00-1:00", Preferred)], "Other job"),
    ],
  });
  // The prepared map decides the order, although the first record names Tuesday before Monday.
  expect(week.map(({ weekdayNumber }) => weekdayNumber)).toEqual([1, 2, 3, 4, 5, 6, 0]);
  const [monday, tuesday, ...others] = week;
  // Two records add up on Monday, in the order of the records and not by time.
  expect(monday?.timeRangesOnDay.map(write)).toEqual(["14:0-18:0", "8:0-12:0", "20:0-1:0 PREFERRED"]);
  // A range keeps the id of its own record, even on a day that several records fill.
  expect(monday?.timeRangesOnDay[2]).toMatchObject({ requestId: "later", repetitionTimeId: "later-0" });
  // On Monday the later record's reason wins, while Tuesday is named by the first one only.
  expect([monday?.reason, tuesday?.reason]).toEqual(["Other job", "School"]);
  for (const day of others) expect(day.timeRangesOnDay).toEqual([UNAVAILABLE_TIME_RANGE]);
  // The range from 20:00 to 1:00 stays last, since it is sorted by its start.
  expect(sortTimeRanges(week, 4)[0]?.timeRangesOnDay.map(write)).toEqual([
    "8:0-12:0",
    "14:0-18:0",
    "20:0-1:0 PREFERRED",
  ]);
});

test("an exception has only the days that it names, and lengths come in any unit", () => {
  const friday = availability("friday", ["FRIDAY"], [range("9:00-10:00")]);
  const [first] = friday.repetition.repetitionTimes;
  // Swaps the 60 minutes for 5 hours, so a unit that was ignored would give an end of 9:05 and not
  // 14:00.
  const inHours = {
    ...friday.repetition,
    repetitionTimes: [{ ...first!, timeToEnd: 5, timeToEndScale: "HOURS" }],
  };
  const week = buildWeekAvailabilityFromRepetitions({
    scheduleAvailabilities: [
      { ...friday, repetition: inHours },
      availability("monday", ["MONDAY", "SOMEDAY"], [range("9:00-10:00")]),
    ],
  });
  // Without a prepared map, days stand in the order in which records name them, and the unknown
  // name is dropped.
  expect(week.map(({ weekdayNumber }) => weekdayNumber)).toEqual([5, 1]);
  expect(week[0]?.timeRangesOnDay.map(write)).toEqual(["9:0-14:0"]);
  // Sunday has the number 0 but comes last.
  expect(sortDayNumbersStartingFromMonday([0, 5, 1])).toEqual([1, 5, 0]);
});

// In a day from 4 on, 2:00 is hour 26, so a range from 2:00 to 5:00 ends before it begins. In a
// day from midnight on, 0:00 is the very start, so a late range has to end at 23:59. Equal times
// count as inverted too.
test.each([
  [4, "22:00-2:00", false],
  [4, "2:00-5:00", true],
  [4, "9:00-9:00", true],
  [0, "18:00-0:00", true],
  [0, "18:00-23:59", false],
])("with a day from %i on, %s being inverted is %s", (dayStartHour, text, isInverted) => {
  expect(checkTimeRangeForInvertedTimes(range(text), dayStartHour)).toBe(isInverted);
});

// Ranges that only touch don't overlap, but one shared minute is enough. From 20:00 to 1:30 runs
// until hour 25:30 and so meets a range that starts at 1:00, which is hour 25.
test.each([
  [["9:00-12:00", "12:00-14:00"], false],
  [["9:00-12:01", "12:00-14:00"], true],
  [["20:00-22:00", "22:00-2:00"], false],
  [["20:00-1:30", "1:00-3:00"], true],
  [["9:00-12:00", "9:00-12:00"], true],
])("%j overlapping is %s", (texts, doOverlap) => {
  const timeRangesOnDay = texts.map((text) => range(text));
  // The answer must be the same from either range. For the two equal ones this shows that a range
  // is told apart from the others by its place and not by its hours.
  for (const currentTimeRangeIndex of timeRangesOnDay.keys())
    expect(checkTimeRangeForOverlapsOnDay({ currentTimeRangeIndex, dayStartHour: 4, timeRangesOnDay })).toBe(
      doOverlap,
    );
});

const ALL_DAY = setUpAllDayTimeRange(4);
/**
 * This is a list of ranges, as the switch leaves it, whereas the constant above is a single range.
 */
const DAY_OFF = toggleIsAvailableOnDay({ dayStartHour: 4, isSwitchOn: false });

// The first range with hours replaces the one over the whole day. It takes the hours of the day
// before if there are real ones, else 9:00 to 13:00, and stays preferred. A further range starts
// on a full hour after the last one and lasts two hours: 12:30 leads to 13:00 to 15:00, and 23:15
// to 0:00 to 2:00.
test.each([
  ["all day", [ALL_DAY], [], ["9:0-13:0"]],
  ["all day, preferred", [{ ...ALL_DAY, type: Preferred }], [], ["9:0-13:0 PREFERRED"]],
  ["all day, after one with hours", [ALL_DAY], [range("8:00-12:00")], ["8:0-12:0"]],
  ["all day, after one all day", [ALL_DAY], [ALL_DAY], ["9:0-13:0"]],
  ["all day, after a day off", [ALL_DAY], DAY_OFF, ["9:0-13:0"]],
  ["all day, after one that the server has no hours for", [ALL_DAY], [UNAVAILABLE_TIME_RANGE], ["9:0-13:0"]],
  ["with hours", [range("9:00-12:30")], [range("8:00-12:00")], ["9:0-12:30", "13:0-15:0"]],
  ["until late", [range("21:00-23:15")], [], ["21:0-23:15", "0:0-2:0"]],
])("adds a range to a day that is %s", (_name, currentTimeRangesOnDay, previousDayTimeRanges, expected) => {
  const ranges = addTimeRange({ currentTimeRangesOnDay, dayStartHour: 4, previousDayTimeRanges });
  expect(ranges.map(write)).toEqual(expected);
});

test("a day starting late gets its first range no earlier", () => {
  const ranges = addTimeRange({
    currentTimeRangesOnDay: [setUpAllDayTimeRange(22)],
    dayStartHour: 22,
    previousDayTimeRanges: [],
  });
  // The usual 9:00 is not used here. The range starts with the day at 22:00 and still lasts four
  // hours, past midnight.
  expect(ranges.map(write)).toEqual(["22:0-2:0"]);
});

test("without its last range a day is free again, and a range is preferred or not", () => {
  const [morning, evening] = [range("8:00-12:00"), range("18:00-22:00")];
  expect(deleteTimeRange(0, [morning, evening], 4)).toEqual([evening]);
  // An empty list would read as not available, so deleting the only range has to give a whole free
  // day.
  expect(deleteTimeRange(0, [morning], 4)).toEqual([ALL_DAY]);
  const preferred = toggleIsPreferredTimeRange(1, [morning, evening]);
  expect(preferred.map(({ type }) => type)).toEqual([Available, Preferred]);
  // Switching the same range twice leads back to where it began, and its neighbour is untouched.
  expect(toggleIsPreferredTimeRange(1, preferred)).toEqual([morning, evening]);
});

// Hours that cover a whole day from midnight on are not all day when days start at 4, so that row
// reads as merely available and needs a reason. One unavailable range makes the whole day
// unavailable, and so does an empty list.
test.each([
  ["Available all day", false, toggleIsAvailableOnDay({ dayStartHour: 4, isSwitchOn: true })],
  ["Available all day", false, [{ ...ALL_DAY, type: Preferred }]],
  ["Available", true, [range("9:00-12:00"), range("13:00-15:00")]],
  ["Available", true, [setUpAllDayTimeRange(0)]],
  ["Not available", true, DAY_OFF],
  ["Not available", true, [UNAVAILABLE_TIME_RANGE]],
  ["Not available", true, [range("9:00-12:00"), range("13:00-15:00", Unavailable)]],
  ["Not available", true, []],
])("a day reads %j, and needing a reason is %s", (text, needsReason, ranges) => {
  expect(getAvailabilityBottomHeaderText(ranges, 4)).toBe(text);
  // In these rows a reason is needed exactly when the text is not "Available all day".
  expect(getShouldRequireReasonForDay(ranges, 4)).toBe(needsReason);
});

test("an exception comes every other week, or every few", () => {
  // Two weeks have wording of their own, and from three on the number is given.
  expect([2, 3].map(exceptionWeekFrequencyToString)).toEqual(["other week", "3 weeks"]);
});

// A changed range appears twice, as the old one and the new one, and a change of type alone counts
// as a change. With nothing to compare with, ranges are shown as the same and not as new. The
// result follows the business day, so 1:00 comes after 20:00 whatever the order of the input.
test.each([
  [
    "nothing to compare with",
    [],
    [range("9:00-17:00"), UNAVAILABLE_TIME_RANGE],
    ["SAME 9:0-17:0", "NOT_AVAILABLE"],
  ],
  [
    "one more range",
    [range("9:00-17:00")],
    [range("18:00-20:00"), range("9:00-17:00")],
    ["SAME 9:0-17:0", "NEW 18:0-20:0"],
  ],
  ["a later start", [range("9:00-17:00")], [range("10:00-17:00")], ["OLD 9:0-17:0", "NEW 10:0-17:0"]],
  [
    "the same hours, now preferred",
    [range("9:00-17:00")],
    [range("9:00-17:00", Preferred)],
    ["OLD 9:0-17:0", "NEW 9:0-17:0 PREFERRED"],
  ],
  ["a day off from now on", [range("9:00-17:00")], DAY_OFF, ["NEW", "OLD 9:0-17:0"]],
  ["a day off as before, whatever stands for it", [UNAVAILABLE_TIME_RANGE], DAY_OFF, ["NOT_AVAILABLE"]],
  [
    "hours after midnight",
    [],
    [range("1:00-3:00"), range("20:00-23:00")],
    ["SAME 20:0-23:0", "SAME 1:0-3:0"],
  ],
])("compares days: %s", (_name, before, after, expected) => {
  // For an unavailable range only the style is compared, since its hours may be those of the
  // marker or of a whole day.
  const shown = enhanceTimeRanges(before, after, 4).map((one) =>
    one.type === Unavailable ? one.styleType : `${one.styleType} ${write(one)}`,
  );
  expect(shown).toEqual(expected);
});

// A whole day from midnight on runs from hour 24 to 23:59 in a day from 4 on, and 2:00 to 5:00
// from hour 26 to 5, so both are inverted. The marker goes from 24:00 to 24:59 and passes.
test.each([
  ["all day", [ALL_DAY], false],
  ["off", [UNAVAILABLE_TIME_RANGE], false],
  ["all day by another start of the day", [setUpAllDayTimeRange(0)], true],
  ["with hours that overlap", [range("9:00-12:00"), range("11:00-13:00")], true],
  ["over before it begins", [range("2:00-5:00")], true],
])("a day that is %s needing an update is %s", (_name, timeRangesOnDay, isWarned) => {
  const weekAvailability = [{ weekdayNumber: 1, timeRangesOnDay }] as const;
  const check = (isCurrentAvailability: boolean) =>
    checkIfShouldShowWarningMessage({ isCurrentAvailability, dayStartHour: 4, weekAvailability });
  expect(check(true)).toBe(isWarned);
  // The same days give no warning when they aren't the current availability, however wrong their
  // hours are.
  expect(check(false)).toBe(false);
});
