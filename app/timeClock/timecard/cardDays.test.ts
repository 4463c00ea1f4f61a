/*
 * Checks how getTimecard divides punches among business days and adds them up, with a company in
 * Denver whose day begins at four. The helper punch builds the input from readable times, and
 * cardOf reduces the result to texts like those on the card, so a test compares what people would
 * read.
 */
import { describe, expect, it } from "vitest";
import { displayHoursInHoursAndMinutesFormat as display } from "../rules/durations";
import { displayHoursInDecimalFormat, getBreakDuration, getTimecard, type ReportPunch } from "./cardDays";

/**
 * The times carry their offset from UTC, so the result is the same on any machine.
 */
const seconds = (time: string) => Date.parse(time) / 1000;

const denver = { timezone: "America/Denver", dayStartHour: 4, weekStartsOn: 0 };

/**
 * A break without an end is still going on.
 */
type Break = readonly [start: string, end?: string];

const punch = (clockIn: string, clockOut: string | null, ...breaks: readonly Break[]): ReportPunch => ({
  id: clockIn,
  clockInTimestamp: seconds(clockIn),
  clockOutTimestamp: clockOut === null ? null : seconds(clockOut),
  shiftActivities: breaks.map(([start, end]) => ({
    id: start,
    type: "BREAK",
    startTimestamp: seconds(start),
    endTimestamp: end === undefined ? null : seconds(end),
  })),
});

/**
 * Unless a test gives the time, it is the start of the last day in UTC. The days are returned as
 * they are too, for what the rows leave out.
 */
const cardOf = (firstDay: string, lastDay: string, punches: readonly ReportPunch[], now = lastDay) => {
  const { days, total } = getTimecard(punches, { id: 1, value: "", firstDay, lastDay }, denver, seconds(now));
  return {
    rows: days.map(({ day, duration, breakDuration }) => [day, display(duration), display(breakDuration)]),
    total: [display(total.totalDuration), display(getBreakDuration(total))],
    days,
  };
};

describe("from 22:00 to 6:00 with half an hour's break somebody works", () => {
  it.each([
    ["7:30", "07:30", "2026-03-06", "-07:00", "2026-03-07", "-07:00"],
    ["6:30 when clocks go forward", "06:30", "2026-03-07", "-07:00", "2026-03-08", "-06:00"],
    ["8:30 when they go back", "08:30", "2026-10-31", "-06:00", "2026-11-01", "-07:00"],
  ])("%s", (_hours, expected, evening, before, morning, after) => {
    // The clocks change at two, after the break, so its times still have the offset of the
    // evening. From 22:00 to 6:00 are 8 hours, or 7 or 9 with a change, less half an hour.
    const night = punch(`${evening}T22:00:00${before}`, `${morning}T06:00:00${after}`, [
      `${morning}T00:30:00${before}`,
      `${morning}T01:00:00${before}`,
    ]);
    const { rows, total } = cardOf(evening, morning, [night]);
    // The whole night counts for the day on which it began, and the morning has nothing.
    expect(rows).toEqual([
      [evening, expected, "00:30"],
      [morning, "-", "-"],
    ]);
    expect(total).toEqual([expected, "00:30"]);
  });
});

it("its days add up to its total, as do the times that it shows", () => {
  const { rows, total } = cardOf("2026-03-02", "2026-03-04", [
    // 8:00 to 16:30.
    punch("2026-03-02T08:00:59-07:00", "2026-03-02T16:30:00-07:00", [
      "2026-03-02T12:00:40-07:00",
      "2026-03-02T12:20:10-07:00",
    ]),
    // 1:20 hours twice.
    punch("2026-03-03T09:00:00-07:00", "2026-03-03T10:20:29-07:00"),
    punch("2026-03-03T11:00:00-07:00", "2026-03-03T12:20:29-07:00"),
    // After midnight, but still in the last night of the period.
    punch("2026-03-05T01:00:10-07:00", "2026-03-05T03:05:50-07:00"),
  ]);
  // Seconds are dropped from each time before subtracting. On the first day that gives 8:30 less a
  // break of 0:20, so 8:10, where exact seconds would give 8:09:31. On the second, 1:20 twice is
  // 2:40, though the 29 seconds add up to almost another minute.
  expect(rows).toEqual([
    ["2026-03-02", "08:10", "00:20"],
    ["2026-03-03", "02:40", "-"],
    ["2026-03-04", "02:05", "-"],
  ]);
  // 8:10 + 2:40 + 2:05 = 12:55, the sum of the rows as they are shown.
  expect(total).toEqual(["12:55", "00:20"]);
  expect(displayHoursInDecimalFormat((12 * 60 + 55) * 60)).toBe("12.92");
});

it("counts nothing yet of a punch that is open, and no break that was ended before it began", () => {
  const morning = "2026-03-04T08:00:00-07:00";
  const { days, total } = cardOf(
    "2026-03-04",
    "2026-03-05",
    [
      punch("2026-03-04T05:00:00-07:00", "2026-03-04T07:00:00-07:00", [
        "2026-03-04T06:00:00-07:00",
        "2026-03-04T05:00:00-07:00",
      ]),
      punch(
        morning,
        null,
        ["2026-03-04T09:00:00-07:00", "2026-03-04T09:10:00-07:00"],
        ["2026-03-04T12:00:00-07:00"],
      ),
    ],
    // Still the day before.
    "2026-03-05T03:00:00-07:00",
  );
  // At three in the morning the business day of March 4 goes on until four, so it is today. The
  // second punch is on a break because its last one has no end.
  expect(days).toMatchObject([
    { isToday: true, punches: [{ isOnBreak: false }, { id: morning, clockOut: null, isOnBreak: true }] },
    { isToday: false, punches: [] },
  ]);
  // The 2 hours are those of the first punch, whose reversed break takes nothing off. The 10
  // minutes are the finished break of the open punch, which counts although the punch itself
  // doesn't yet.
  expect(total).toEqual(["02:00", "00:10"]);
});
