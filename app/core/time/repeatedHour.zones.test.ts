import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type DateTime, fromSeconds } from ".";

beforeEach(() => void vi.stubEnv("TZ", "America/New_York"));
afterEach(() => vi.unstubAllEnvs());

// In this night one o'clock comes at 5:00 and at 6:00 UTC.
const at = (time: string) => fromSeconds(Date.parse(`2026-11-01T${time}Z`) / 1000);

test.each<readonly [string, string, (date: DateTime) => DateTime, string]>([
  ["the start of a minute", "06:20:30", (date) => date.startOf("minute"), "06:20:00"],
  ["the end of an hour", "06:20:30", (date) => date.endOf("hour"), "06:59:59"],
  ["another minute", "06:20:30", (date) => date.minute(5), "06:05:30"],
  ["the same day", "06:20:30", (date) => date.add(0, "day"), "06:20:30"],
  ["another minute of the first hour", "05:20:30", (date) => date.minute(5), "05:05:30"],
  ["another hour", "06:20:30", (date) => date.hour(3), "08:20:30"],
  ["the start of the day", "06:20:30", (date) => date.startOf("day"), "04:00:00"],
])("where an hour comes twice, %s at %s UTC", (_name, time, change, expected) => {
  expect(change(at(time)).toISOString().slice(11, 19)).toBe(expected);
});
