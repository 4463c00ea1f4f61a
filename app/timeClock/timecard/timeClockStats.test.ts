/*
 * Checks how worked hours are split into regular time and overtime, and how hours and costs add up
 * over punches, days and people. Most cases look at the overtime of one punch, the one with the id
 * "last", after earlier punches have used up part of the threshold.
 */
import { describe, expect, it } from "vitest";
import { OVERTIME_TYPE_DAY, OVERTIME_TYPE_WEEK, type OvertimeLevel } from "./overtime";
import { getStats } from "./timeClockStats";

const HOUR = 3600;
/** A Monday. */
const MONDAY = Date.UTC(2026, 2, 9) / 1000;

/** A punch. Its times are hours since the start of Monday. */
const punch = (id: string, from: number, to: number) => ({
  id,
  clockIn: MONDAY + from * HOUR,
  clockOut: MONDAY + to * HOUR,
});

/**
 * With days that start at four, hour 25 still belongs to Monday and hour 28 begins Tuesday. UTC
 * has no clock changes that could shift the hours.
 */
const company = { timezone: "UTC", dayStartHour: 4, weekStartsOn: 1 };
const doubleOver12 = { type: OVERTIME_TYPE_DAY, hourThreshold: 12, payrateMultiplier: 2 } as const;
const halfMoreOver8 = { type: OVERTIME_TYPE_DAY, hourThreshold: 8, payrateMultiplier: 1.5 } as const;
const over40 = { type: OVERTIME_TYPE_WEEK, hourThreshold: 40, payrateMultiplier: 1.5 } as const;

/** The overtime in the last punch, in hours for each level. */
const getOvertime = (
  overtimeLevels: readonly OvertimeLevel[],
  clockPunches: readonly ReturnType<typeof punch>[],
  periodStart?: number,
) => {
  const { clockPunchesStats } = getStats(
    { ana: { clockPunches } },
    { ...company, overtimeLevels, periodStart },
  );
  return clockPunchesStats.last?.overtimeLevels.map(({ overtimeDuration }) => overtimeDuration / HOUR);
};

describe("overtime of a day", () => {
  // Six hours and then eight make 14. With the higher level first, 2 hours lie beyond 12, and 4 of
  // the remaining 6 lie beyond 8. In the other order the lower level takes all 6 and leaves
  // nothing for the higher one.
  const longDay = [punch("first", 6, 12), punch("last", 13, 21)];
  it.each([
    ["up to the threshold", [halfMoreOver8], [punch("last", 8, 16)], [0]],
    ["a second beyond it", [halfMoreOver8], [punch("last", 8, 16 + 1 / HOUR)], [1 / HOUR]],
    [
      "in a second punch after midnight",
      [halfMoreOver8],
      [punch("first", 18, 24), punch("last", 25, 28)],
      [1],
    ],
    ["in that of a new day", [halfMoreOver8], [punch("first", 18, 24), punch("last", 28, 31)], [0]],
    ["with two levels, the higher one first", [doubleOver12, halfMoreOver8], longDay, [2, 4]],
    ["with two levels in the other order", [halfMoreOver8, doubleOver12], longDay, [6, 0]],
  ])("%s", (_when, levels, punches, hours) => {
    expect(getOvertime(levels, punches)).toEqual(hours);
  });
});

it("overtime of a week begins anew with the week, not with the pay period", () => {
  const last = punch("last", 53, 58);
  // The 38 hours before the period have no stats of their own but still fill the week: 38 + 5 - 40
  // = 3.
  expect(getOvertime([over40], [punch("first", 5, 43), last], last.clockIn)).toEqual([3]);
  // This first punch begins on Saturday, in the week before, so the last one starts from zero.
  expect(getOvertime([over40], [punch("first", -40, 0), last])).toEqual([0]);
});

it("adds up people, days and costs", () => {
  const people = {
    ana: { rate: 20.1, clockPunches: [punch("ana 1", 8, 18), punch("ana 2", 32, 33)] },
    ben: { rate: 10.2, clockPunches: [punch("ben 1", 9, 10)] },
  };
  const stats = getStats(people, { ...company, overtimeLevels: [halfMoreOver8], includeCosts: true });
  const hours = (regular: number, overtime: number) => ({
    totalDuration: (regular + overtime) * HOUR,
    regularDuration: regular * HOUR,
    overtimeDuration: overtime * HOUR,
  });
  // Ana's ten hours give 8 × 20.10 = 160.80 and 2 × 20.10 × 1.5 = 60.30. Her hour on Tuesday adds
  // 20.10 and Ben's 10.20, which makes 191.10 of regular cost.
  expect(stats).toMatchObject({
    ...hours(10, 2),
    regularCost: 191.1,
    overtimeCost: 60.3,
    totalCost: 251.4,
    overtimeLevels: [{ ref: halfMoreOver8, overtimeDuration: 2 * HOUR, overtimeCost: 60.3 }],
    dayStats: { "2026-03-09": hours(9, 2), "2026-03-10": hours(1, 0) },
    peopleStats: { ana: { ...hours(9, 2), days: { "2026-03-10": hours(1, 0) } }, ben: { totalCost: 10.2 } },
  });
  // Costs that weren't asked for are left out, not set to 0.
  expect(getStats(people, { ...company, overtimeLevels: [] })).not.toHaveProperty("totalCost");
});
