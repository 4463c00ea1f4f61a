/*
 * Pins down the rules of the time clock at their borders, with small records and fixed times
 * instead of a store or a database. The helpers activity, punched and shift build those records,
 * and the shift from 9:00 to 17:00, the punch open since 9:00 and the settings are shared by the
 * tests of flags, shifts and breaks. Times there are plain seconds counted from zero, so 9 * HOUR
 * reads as nine o'clock, and the present time is handed in as a number.
 */
import { expect, test } from "vitest";
import {
  formatAssignedItems,
  formatAssignedTime,
  formatTime,
  OK_COLOR,
  OVERDUE_COLOR,
  WARNING_COLOR,
} from "./assignedItems";
import { formatMinsToHrsMins, getBreaksInfo } from "./breaks";
import {
  displayHoursInHoursAndMinutesFormat,
  getFormattedDurationHoursMinutes,
  getFormattedDurationHrsMinsShort,
  getFormattedDurationMinutes,
} from "./durations";
import { getBlockEarlyPunchInMessage, getMessageForFlag } from "./flagMessages";
import { defaultFlags, getFlags, isClockInRefused, type PunchFlags } from "./flags";
import { flipDirection, mergePeopleStats, sortPeople, type PeopleOrder } from "./peopleTable";
import { getLatestShiftActivity, isClockedIn, isOnBreak } from "./punchState";
import { getShiftForPunch, getShiftsFilter } from "./shifts";
import { isAdminPunch, isBlockedPunch, shouldShowAnnouncements } from "./whoPunches";

const MINUTE = 60;
const HOUR = 3600;

// Seconds go to the nearest minute: 5429 is 90.48 minutes and reads 90, 5431 is 90.52 and reads
// 91. The unit depends on the seconds before rounding, so 3599 reads "60 min" and only 3600 reads
// "1 hr". Hours don't turn into days, and a negative duration has no length.
test.each([
  [-1, "-", "0 min", "0 m", "0 minutes"],
  [900, "00:15", "15 min", "15 m", "15 minutes"],
  [3599, "01:00", "60 min", "60 m", "60 minutes"],
  [3600, "01:00", "1 hr", "1 h", "60 minutes"],
  [5429, "01:30", "1 hr 30 min", "1 h 30 m", "90 minutes"],
  [5431, "01:31", "1 hr 31 min", "1 h 31 m", "91 minutes"],
  [7199, "02:00", "2 hr", "2 h", "120 minutes"],
  [125 * HOUR, "125:00", "125 hr", "125 h", "7500 minutes"],
])("%i seconds read %s, %s, %s, %s", (seconds, ...texts) => {
  // In the order of the text columns above, as the results are compared by position.
  const formats = [
    displayHoursInHoursAndMinutesFormat,
    getFormattedDurationHoursMinutes,
    getFormattedDurationHrsMinsShort,
    getFormattedDurationMinutes,
  ];
  expect(formats.map((format) => format(seconds))).toEqual(texts);
});

/**
 * Without an end the break is still running.
 */
const activity = (id: string, startTimestamp: number | null, endTimestamp: number | null = null) => ({
  id,
  startTimestamp,
  endTimestamp,
});
const punched = (
  clockInTimestamp: number,
  clockOutTimestamp: number | null,
  ...breaks: readonly ReturnType<typeof activity>[]
) => ({
  latestClockPunch: { clockInTimestamp, clockOutTimestamp, shiftActivities: breaks },
});

// In the row "gone" the break never ended, but the clock-out outweighs it, since isOnBreak asks
// for an open punch first. In the last row "first" has no end either, yet "second" began later, at
// 140, and is over.
test.each([
  ["nobody has clocked", {}, false, false],
  ["at work", punched(100, null), true, false],
  ["gone", punched(100, 200, activity("forgotten", 150)), false, false],
  ["on a break", punched(100, null, activity("first", 120, 130), activity("second", 140)), true, true],
  ["back from it", punched(100, null, activity("second", 140, 150), activity("first", 120)), true, false],
])("%s", (_, person, isIn, isAway) => {
  expect([isClockedIn(person), isOnBreak(person)]).toEqual([isIn, isAway]);
});

test("of breaks that began together the last one counts, and one without a start above all", () => {
  // Both a and b start at 5. As 5 is not less than 5, b replaces a, and c with its start of 1 then
  // leaves b in place.
  const breaks = [activity("a", 5), activity("b", 5), activity("c", 1)];
  expect(getLatestShiftActivity(breaks)?.id).toBe("b");
  // The one without a start stands first here, so it has to win by its rank and not by its place
  // in the list.
  expect(getLatestShiftActivity([activity("open", null), ...breaks])?.id).toBe("open");
  expect(getLatestShiftActivity([])).toBeNull();
});

/**
 * One role with the right is enough, wherever it stands among the roles.
 */
const admin = { id: "boss", roles: [{ id: "r" }, { id: "s", isDeviceAdmin: true }] };
const cook = { id: "cook", roles: [{ id: "r" }] };

test.each([
  ["an admin for somebody else", admin, cook, true],
  ["an admin for themselves", admin, admin, false],
  ["a cook for somebody else", cook, admin, false],
  ["nobody signed in", {}, cook, false],
])("%s needs no PIN: %s", (_, signedIn, person, expected) => {
  expect(isAdminPunch(signedIn, person)).toBe(expected);
});

test("a rule holds back all but admins, what makes no sense holds back everybody", () => {
  expect(isBlockedPunch(cook, { isAgainstRule: true })).toBe(true);
  expect(isBlockedPunch(admin, { isAgainstRule: true })).toBe(false);
  // No rule is broken in this case and the next, so being an admin has nothing to lift.
  expect(isBlockedPunch(admin, { isAgainstRule: false, isIncomplete: true })).toBe(true);
  expect(isBlockedPunch(admin, { isAgainstRule: false, isImpossible: true })).toBe(true);
  expect(isBlockedPunch(null, { isAgainstRule: false })).toBe(false);
  expect(shouldShowAnnouncements(2, true, false)).toBe(true);
  for (const [count, isOn, isForSomebodyElse] of [
    [0, true, false],
    [2, false, false],
    [2, true, true],
  ] as const)
    expect(shouldShowAnnouncements(count, isOn, isForSomebodyElse)).toBe(false);
});

const WINDOW = 15 * MINUTE;
const START = 9 * HOUR;
const END = 17 * HOUR;
const settings = { flagOutsideWindow: true, punchWindow: WINDOW, maxShiftSeconds: 10 * HOUR };
const shift = (id: string, startTimestamp: number, endTimestamp: number) => ({
  id,
  startTimestamp,
  endTimestamp,
});
const day = shift("day", START, END);
/**
 * Open since exactly the start of the shift, the case for which getShiftForPunch needs its half
 * second.
 */
const { latestClockPunch: since9 } = punched(START, null);

/**
 * The names of the flags that are true. The shift in the same record is an object and drops out.
 */
const raised = (flags: PunchFlags) =>
  Object.entries(flags).flatMap(([name, value]) => (value === true ? [name] : []));

// The window takes in its first second and leaves out its last: a clock-in at 8:45 is in time, one
// at 9:15 is late. From 9:00 sharp it counts as late within the window. At 3:00 the shift is
// exactly six hours away and not yet in reach, and at 17:00 it is over. Ten hours of work are
// still allowed, one second more is not.
test.each([
  ["in", START - WINDOW - 1, ["earlyInFlag"]],
  ["in", START - WINDOW, ["earlyInWithinPunchWindow"]],
  ["in", START, ["lateInWithinPunchWindow"]],
  ["in", START + WINDOW, ["lateInFlag"]],
  ["in", START - 6 * HOUR, ["noShiftFlag"]],
  ["in", END, ["noShiftFlag"]],
  ["out", END - WINDOW - 1, ["earlyOutFlag"]],
  ["out", END - WINDOW, ["earlyOutWithinPunchWindow"]],
  ["out", END, ["lateOutWithinPunchWindow"]],
  ["out", END + WINDOW, ["lateOutFlag"]],
  ["out", START + 10 * HOUR, ["lateOutFlag"]],
  ["out", START + 10 * HOUR + 1, ["lateOutFlag", "overMaxShift"]],
])("a punch %s at %i raises %j", (direction, now, expected) => {
  const flags = getFlags([day], now, direction === "in", since9, settings);
  expect(raised(flags)).toEqual(expected);
  // The shift has to be the same object that was handed in, and it is there just when noShiftFlag
  // isn't raised.
  expect(flags.shift).toBe(expected.includes("noShiftFlag") ? undefined : day);
});

test("without a window only the length of the shift counts, less the breaks that are over", () => {
  // The hour from 10:00 to 11:00 is taken off, the break running since 12:00 is not. At 20:00 that
  // makes 11 - 1 = 10 hours, which is exactly the limit.
  const { latestClockPunch } = punched(
    START,
    null,
    activity("a", 10 * HOUR, 11 * HOUR),
    activity("b", 12 * HOUR),
  );
  const at = (now: number, more = {}) =>
    raised(getFlags([], now, false, latestClockPunch, { ...settings, punchWindow: 0, ...more }));
  expect(at(START + 11 * HOUR)).toEqual([]);
  expect(at(START + 11 * HOUR + 1)).toEqual(["overMaxShift"]);
  expect(at(START + 99 * HOUR, { maxShiftSeconds: 0 })).toEqual([]);
  // With a window the punch is compared with the schedule again, and the list of shifts is empty.
  // 12 - 1 = 11 hours are also over the limit.
  expect(at(START + 12 * HOUR, { punchWindow: WINDOW })).toEqual(["noShiftFlag", "overMaxShift"]);
  expect(
    raised(getFlags([], START, true, latestClockPunch, { ...settings, flagOutsideWindow: false })),
  ).toEqual([]);
});

test("a clock-in belongs to the first shift in reach, a clock-out to the last that it touches from inside", () => {
  const evening = shift("evening", 18 * HOUR, 22 * HOUR);
  // At 16:00 the day shift hasn't ended and the evening shift is two hours away, so both are in
  // reach and the first is taken.
  expect(getFlags([day, evening], 16 * HOUR, true, null, settings).shift).toBe(day);
  // The span runs from just after 9:00 to 18:15. The end of the day shift and the start of the
  // evening shift both lie inside, and the last match wins.
  expect(getFlags([day, evening], 18 * HOUR, false, since9, settings).shift).toBe(evening);
  // This shift runs from 8:45 to 17:15, and the span ends at 17:15 too. Neither end of the shift
  // lies inside the span, and the shift doesn't reach beyond it, so there is no match.
  const exact = shift("exact", START - WINDOW, 17 * HOUR + WINDOW);
  expect(getFlags([exact], 17 * HOUR, false, since9, settings)).toMatchObject({ noShiftFlag: true });
});

test("whoever clocked in early for a shift leaves that one early, and not a day without any", () => {
  // From 6:00 to 7:00 at work, plus the window, ends at 7:15, long before the shift starts at
  // 9:00. It has to be found all the same.
  const { latestClockPunch } = punched(START - 3 * HOUR, null);
  const flags = getFlags([day], START - 2 * HOUR, false, latestClockPunch, settings);
  expect([raised(flags), flags.shift]).toEqual([["earlyOutFlag"], day]);
});

test("who clocked in on the second works the shift that began then, not the one that ended", () => {
  // Ends in the second of the clock-in. The span starts at 9:00 and half a second, so that end
  // lies outside, while the day shift covers the whole span up to 10:00.
  const before = shift("before", START - HOUR, START);
  const find = (...shifts: readonly (typeof day)[]) =>
    getShiftForPunch({ shifts, latestPunch: since9, now: START + HOUR });
  expect([find(before, day), find(before)]).toEqual([day, undefined]);
});

test("a punch is compared with the shifts since the clock-in, or from now on, and six hours ahead", () => {
  const at = 16 * HOUR;
  const rules = { punchWindow: WINDOW };
  const common = { personId: "ana", startingBeforeTimestamp: 22 * HOUR, includeUnpublished: false };
  // Clocked in since 8:00, so shifts count that end after 7:45. In the next case the punch is
  // closed, and 15:45 follows from the present time instead.
  expect(getShiftsFilter({ id: "ana", ...punched(8 * HOUR, null) }, at, rules)).toEqual({
    ...common,
    endingAfterTimestamp: 8 * HOUR - WINDOW,
  });
  expect(getShiftsFilter({ id: "ana", ...punched(8 * HOUR, 9 * HOUR) }, at, rules)).toEqual({
    ...common,
    endingAfterTimestamp: at - WINDOW,
  });
});

test("people read why they can't clock in, and what a manager will see", () => {
  const rules = { ...settings, shouldBlockEarlyPunches: true };
  const early = { ...defaultFlags, earlyInFlag: true, shift: day };
  const unplanned = { ...defaultFlags, noShiftFlag: true, overMaxShift: true };
  expect([early, unplanned, defaultFlags].map((flags) => isClockInRefused(flags, rules))).toEqual([
    true,
    true,
    false,
  ]);
  // The same flags refuse nobody where the settings don't block early punches.
  expect(isClockInRefused(early, settings)).toBe(false);
  expect(getBlockEarlyPunchInMessage(early, settings)).toBe(
    "You are not allowed to clock in more than 15 minutes before your shift.",
  );
  expect(getBlockEarlyPunchInMessage(unplanned, settings)).toBe("You do not have a scheduled shift.");

  expect(getMessageForFlag(defaultFlags, settings)).toBeNull();
  // Two flags give two sentences, joined in one message. The 10 hours come from maxShiftSeconds.
  expect(getMessageForFlag(unplanned, settings)).toEqual({
    message:
      "Punches without a scheduled shift are flagged for a manager. Shifts of more than 10 hr are flagged for a manager.",
    hasFlag: true,
  });
  // Built from local time, so that the text reads 3:00 PM in whatever time zone the tests run.
  const local = { ...day, startTimestamp: new Date(2026, 2, 11, 15).getTime() / 1000 };
  expect(
    getMessageForFlag({ ...defaultFlags, earlyInWithinPunchWindow: true, shift: local }, settings),
  ).toEqual({
    message: "The shift starts at 3:00 PM.",
    hasFlag: false,
  });
});

// Parts of a minute are dropped, and the text never has a sign: -15 reads "15 m", and only
// isNegative tells that it is below zero.
test.each([
  [61, "1 h 1 m", false],
  [60, "1 h 0 m", false],
  [59.9, "59 m", false],
  [0, "0 m", false],
  [-15, "15 m", true],
])("%d minutes of break read %s", (minutes, formattedTime, isNegative) => {
  expect(formatMinsToHrsMins(minutes)).toEqual({ formattedTime, isNegative });
});

const planned = { ...day, scheduleShiftActivities: [{ minutes: 20 }, { minutes: 10 }] };

// Of the 20 + 10 planned minutes, 10.2 taken leave 19.8, shown as 20. Half a minute too much still
// counts as nothing left, a whole one as overdrawn.
test.each([
  [10.2, "20 m", false],
  [30.5, "0 m", false],
  [31, "1 m", true],
])("%d of 30 minutes taken leave %s", (taken, formattedTime, isNegative) => {
  const { latestClockPunch } = punched(START, null, activity("a", START, START + taken * MINUTE));
  expect(getBreaksInfo(planned, [latestClockPunch], null, END)).toMatchObject({
    hasScheduledBreak: true,
    breakTimeLeft: { formattedTime, isNegative },
  });
});

test("breaks of all punches of the shift count, and one that runs only if it is the last", () => {
  const punches = [
    punched(START, null, activity("late", 12 * HOUR)).latestClockPunch,
    punched(START, null, activity("forgotten", 10 * HOUR), activity("lunch", 11 * HOUR, 11 * HOUR + 600))
      .latestClockPunch,
  ];
  // At 12:05 lunch counts 10 minutes and the running break 5, which makes 15. The forgotten one
  // adds nothing, as lunch began after it in the same punch. The list goes by start, across the
  // punches.
  const info = getBreaksInfo(day, punches, null, 12 * HOUR + 300);
  expect(info.allBreaksForShift.map(({ id }) => id)).toEqual(["forgotten", "lunch", "late"]);
  expect(info).toMatchObject({ hasScheduledBreak: false, breakTimeUsed: { formattedTime: "15 m" } });
  // Without a shift, the breaks are those of the person's latest punch.
  expect(getBreaksInfo(undefined, null, punches[0], 12 * HOUR + 300).breakTimeUsed.formattedTime).toBe("5 m");
});

// Minutes here, not seconds. Due at this very minute is already overdue, and overdue times lose
// their sign, so the color alone tells -90 from 90. From a day on, the hours are left out.
test.each([
  [3000, "2d", OK_COLOR],
  [1439, "23h 59m", OK_COLOR],
  [60, "1h 0m", OK_COLOR],
  [16, "16m", OK_COLOR],
  [15, "15m", WARNING_COLOR],
  [1, "<1m", WARNING_COLOR],
  [0, "0m", OVERDUE_COLOR],
  [-90, "1h 30m", OVERDUE_COLOR],
])("items that are due in %i minutes show %s", (assignedTime, text, color) => {
  expect(formatTime(assignedTime)).toBe(text);
  // An alert window of 0 gives the same colors as a missing one in the next line: a warning from
  // 15 minutes down.
  expect(formatAssignedTime({ assignedTime }, { taskDueAlertWindow: 0 })).toEqual([text, color]);
  expect(formatAssignedItems({ assignedItems: 3, assignedTime }, {})).toEqual(["3", color]);
});

test("who has nothing to do shows nothing, and the device says how soon is soon", () => {
  expect(formatAssignedItems({}, {})).toEqual(["", OK_COLOR]);
  expect(formatAssignedItems({ assignedItems: 0 }, {})).toEqual(["", OK_COLOR]);
  expect(formatAssignedTime({}, {})).toEqual(["", OK_COLOR]);
  // The device's own window replaces the 15 minutes, and its border still belongs to the warning.
  expect(formatAssignedTime({ assignedTime: 30 }, { taskDueAlertWindow: 30 })).toEqual([
    "30m",
    WARNING_COLOR,
  ]);
});

/**
 * The small letter in "bo" shows that names are sorted regardless of case, or he would come after
 * Cy. Only cy isn't clocked in.
 */
const people = [
  { id: "bo", firstName: "bo", lastName: "Ek", ...punched(1, null) },
  { id: "cy", firstName: "Cy", lastName: "Ash" },
  { id: "al", firstName: "Al", lastName: "Zo", ...punched(1, null) },
];

// Clocked in ascending means those at work come first. In the last row al has no figures and comes
// last, even though the order is descending.
test.each<[PeopleOrder, string]>([
  [{}, "bo cy al"],
  [{ fullName: "asc" }, "al bo cy"],
  [{ fullName: "desc", isClockedIn: "asc" }, "bo al cy"],
  [{ isClockedIn: "desc" }, "cy bo al"],
  [{ assignedItems: "desc", fullName: undefined }, "cy bo al"],
])("people ordered by %j are %s", (order, expected) => {
  const statistics = {
    assignedItems: { cy: { assignedItems: 7, assignedTime: 5 }, bo: { assignedItems: 2 } },
  };
  const merged = mergePeopleStats(people, statistics);
  expect(merged[2]).toBe(people[2]);
  expect(
    sortPeople(merged, order)
      .map(({ id }) => id)
      .join(" "),
  ).toBe(expected);
});

test("a column turns round with each press, and starts ascending", () => {
  expect([flipDirection(), flipDirection("asc"), flipDirection("desc")]).toEqual(["asc", "desc", "asc"]);
});
