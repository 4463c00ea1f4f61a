/*
 * Checks how four lists of hours become one list of weeks: sorted by time, with the asker ahead of
 * the coworker, and without keys for figures that nobody gave.
 */
import { expect, test } from "vitest";
import { ana, ben } from "../../../testing/people";
import { separateByWeekStartTimestampAndOwner } from "./hoursByWeek";

const week = (weekStartTimestamp: number, hours: number) => ({ weekStartTimestamp, hours });

test("hours are told week by week, and first of whoever asked", () => {
  const trade = {
    originalShiftOwner: ana,
    requestedShiftOwner: ben,
    originalShiftOwnerCurrentHoursByWeek: [week(200, 36)],
    originalShiftOwnerProjectedHoursByWeek: [week(200, 44)],
    requestedShiftOwnerCurrentHoursByWeek: [week(200, 30), week(100, 8)],
    requestedShiftOwnerProjectedHoursByWeek: [],
  };
  // Week 100 comes last in Ben's list but first in the result. Ben has no projected hours, so that
  // key is absent.
  expect(separateByWeekStartTimestampAndOwner(trade)).toEqual([
    { weekStartTimestamp: 100, owners: [{ owner: ben, currentHours: 8 }] },
    {
      weekStartTimestamp: 200,
      owners: [
        { owner: ana, currentHours: 36, projectedHours: 44 },
        { owner: ben, currentHours: 30 },
      ],
    },
  ]);
  // Without the asker, Ana's figures are dropped, but Ben's still make up weeks 100 and 200.
  expect(separateByWeekStartTimestampAndOwner({ ...trade, originalShiftOwner: null })).toHaveLength(2);
  expect(separateByWeekStartTimestampAndOwner({})).toEqual([]);
});
