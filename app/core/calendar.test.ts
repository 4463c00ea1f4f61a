import { expect, test } from "vitest";
import { calculateMonths } from "./calendar";
import { fromSeconds } from "./time";

const on = (...date: readonly [number, number, number]) =>
  fromSeconds(new Date(date[0], date[1] - 1, date[2]).getTime() / 1000);

test("gives whole months between two days, with their weeks", () => {
  const months = calculateMonths(on(2027, 1, 31), on(2027, 3, 1));
  expect(months.map(({ month }) => month.format("MMMM YYYY"))).toEqual([
    "January 2027",
    "February 2027",
    "March 2027",
  ]);
  expect(months[0]?.weeks[0]).toEqual(["", "", "", "", "", 1, 2]);
  expect(months[1]?.weeks).toHaveLength(5);
  expect(months[1]?.weeks.at(-1)).toEqual([28, "", "", "", "", "", ""]);
  expect(calculateMonths(on(2027, 3, 5), on(2026, 1, 1))).toHaveLength(1);
});
