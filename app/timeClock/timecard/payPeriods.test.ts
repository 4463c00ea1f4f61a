/*
 * Checks which days a pay period covers and which timestamps it begins and ends at. The cases go
 * through each kind of period, the list of earlier periods, settings that can't be used and days
 * on which clocks change. Times are written with their UTC offset, so the results don't depend on
 * the time zone of the machine.
 */
import { describe, expect, it } from "vitest";
import { getPayPeriodStartAndEndTimestamps, payPeriods } from "./payPeriods";

const seconds = (time: string) => Date.parse(time) / 1000;

/**
 * The business day starts at four, so 03:59:59 still belongs to the day before.
 */
const denver = { timezone: "America/Denver", dayStartHour: 4, weekStartsOn: 0 };
/**
 * A string goes in as it is, which lets a test pass broken JSON.
 */
const companyWith = (payPeriod: string | null, data: object | string = {}) => ({
  ...denver,
  payPeriod,
  payPeriodData: typeof data === "string" ? data : JSON.stringify(data),
});
/**
 * The day is a string here and a number below, as the settings may hold either.
 */
const monthly = companyWith("monthly", { day: "31" });
const onMondays = companyWith("weekly", { day: 1 });
const everyOther = (next: string) => companyWith("biweekly", { next });

describe("the current pay period", () => {
  // With a start on 2026-12-28, March 11 lies 292 days before it. -292 / 14 rounds down to -21,
  // and 21 times 14 days before the start is March 9. Cutting towards zero would give a period
  // that begins too late.
  it.each([
    [
      "on a Monday before the day starts",
      onMondays,
      "2026-03-09T03:59:59-06:00",
      "Mar 2, 2026 - Mar 8, 2026",
    ],
    ["on a Monday once it has started", onMondays, "2026-03-09T04:00:00-06:00", "Mar 9, 2026 - Mar 15, 2026"],
    [
      "before the given start",
      everyOther("2026-12-28"),
      "2026-03-11T12:00:00-06:00",
      "Mar 9, 2026 - Mar 22, 2026",
    ],
    [
      "on the given start",
      everyOther("2026-03-09"),
      "2026-03-09T04:00:00-06:00",
      "Mar 9, 2026 - Mar 22, 2026",
    ],
    [
      "after the given start",
      everyOther("2025-01-06"),
      "2026-03-22T12:00:00-06:00",
      "Mar 16, 2026 - Mar 29, 2026",
    ],
    [
      "between two days of the month, in whatever order",
      companyWith("twiceamonth", { day1: 15, day2: 1 }),
      "2026-03-14T12:00:00-06:00",
      "Mar 1, 2026 - Mar 14, 2026",
    ],
    [
      "across the new year",
      companyWith("twiceamonth", { day1: 5, day2: 20 }),
      "2027-01-05T03:00:00-07:00",
      "Dec 20, 2026 - Jan 4, 2027",
    ],
    ["in a leap year", monthly, "2028-03-05T12:00:00-07:00", "Feb 29, 2028 - Mar 30, 2028"],
    [
      "on the last day of a month that is too short",
      monthly,
      "2026-04-30T12:00:00-06:00",
      "Mar 31, 2026 - Apr 29, 2026",
    ],
  ])("%s", (_when, settings, now, value) => {
    expect(payPeriods(settings, seconds(now))).toMatchObject([{ id: 1, value }]);
  });
});

it("lists earlier ones, the newest first", () => {
  // February 10 lies in the period that began on January 31, so that one is listed whole, as the
  // fourth.
  const [now, from] = ["2026-05-20T12:00:00-06:00", "2026-02-10T12:00:00-07:00"].map(seconds) as [
    number,
    number,
  ];
  expect(payPeriods(monthly, now, from).map(({ id, value }) => [id, value])).toEqual([
    [1, "Apr 30, 2026 - May 30, 2026"],
    [2, "Mar 31, 2026 - Apr 29, 2026"],
    [3, "Feb 28, 2026 - Mar 30, 2026"],
    [4, "Jan 31, 2026 - Feb 27, 2026"],
  ]);
});

it.each([
  ["none", companyWith(null)],
  ["an unknown kind", companyWith("yearly")],
  ["no days", companyWith("monthly")],
  ["no first one", companyWith("biweekly", { next: null })],
  ["unreadable ones", companyWith("weekly", "{")],
])("a company with %s has the last 30 days", (_name, settings) => {
  // At three in the morning of March 31 the business day is still March 30, and 30 days up to it
  // begin on March 1.
  expect(payPeriods(settings, seconds("2026-03-31T03:00:00-06:00"))).toEqual([
    { id: 1, value: "", firstDay: "2026-03-01", lastDay: "2026-03-30" },
  ]);
});

it("a period that begins in an hour that comes twice has both", () => {
  const period = { id: 1, value: "", firstDay: "2026-11-01", lastDay: "2026-11-01" };
  // Clocks go back from two to one that night. The period begins at the first 01:00, still at
  // -06:00, and so lasts 25 hours.
  expect(getPayPeriodStartAndEndTimestamps(period, { ...denver, dayStartHour: 1 })).toEqual({
    payPeriodStartTimestamp: seconds("2026-11-01T01:00:00-06:00"),
    payPeriodEndTimestamp: seconds("2026-11-02T00:59:59-07:00"),
  });
});

it("a period takes in its last night, also when clocks change in it", () => {
  const period = { id: 1, value: "", firstDay: "2026-03-08", lastDay: "2026-10-31" };
  expect(getPayPeriodStartAndEndTimestamps(period, denver)).toEqual({
    payPeriodStartTimestamp: seconds("2026-03-08T04:00:00-06:00"),
    payPeriodEndTimestamp: seconds("2026-11-01T03:59:59-07:00"),
  });
});
