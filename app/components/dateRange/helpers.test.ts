import { expect, test } from "vitest";
import { type DateTime, fromSeconds } from "../../core/time";
import { WeekdayNumber } from "../../core/time/calendar";
import {
  calculateCurrentMonthIndex,
  generateDayHeaders,
  handleDatePress,
  isDayInRepetition,
} from "./helpers";

/** In March 2027, which begins on a Monday. */
const march = (day: number) => fromSeconds(new Date(2027, 2, day, 12).getTime() / 1000);

test("a first tap starts a range, a second one ends it, and an earlier day starts anew", () => {
  const tap = (day: number, start?: number, end?: number, keepsStart?: boolean) => {
    let result: readonly (DateTime | undefined)[] = [];
    const held = [start, end].map((date) => (date ? march(date) : undefined));
    handleDatePress(march(day), held[0], held[1], (days) => (result = days), keepsStart);
    return result.map((date) => date?.format("D HH:mm"));
  };
  expect(tap(9)).toEqual(["9 00:00", undefined]);
  expect(tap(12, 9)).toEqual(["9 12:00", "12 23:59"]);
  expect(tap(9, 9)).toEqual(["9 12:00", "9 23:59"]);
  expect(tap(8, 9)).toEqual(["8 00:00", undefined]);
  expect(tap(20, 9, 12)).toEqual(["20 00:00", undefined]);
  expect(tap(20, 9, 12, true)).toEqual(["9 12:00", "20 23:59"]);
  expect(tap(8, 9, 12, true)).toEqual(["8 00:00", undefined]);
});

test("a repetition counts its weeks from the one of the start, also over a change of the clocks", () => {
  const repetition = {
    days: [WeekdayNumber.Monday, WeekdayNumber.Wednesday],
    frequency: 2,
    type: "weeks",
  } as const;
  const repeats = (startDate?: DateTime) =>
    Array.from({ length: 31 }, (_, index) => index + 1).filter((day) =>
      isDayInRepetition({ day: march(day), repetition, startDate, weekStartsOn: WeekdayNumber.Monday }),
    );
  expect(repeats()).toEqual([1, 3, 8, 10, 15, 17, 22, 24, 29, 31]);
  expect(repeats(march(8))).toEqual([8, 10, 22, 24]);
});

test("knows the month of the start, and names the days from Sunday on", () => {
  expect(calculateCurrentMonthIndex(march(1), march(31).subtract(14, "month"))).toBe(14);
  expect(calculateCurrentMonthIndex(undefined, march(1))).toBe(0);
  expect(generateDayHeaders()).toEqual(["Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"]);
});
