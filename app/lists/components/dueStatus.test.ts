import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { buildDeadlineText, deriveDueStatus, isPastDue } from "./dueStatus";

const at = (time: string) => new Date(`2026-05-20T${time}`).getTime() / 1000;

driveClock(at("10:00:00") * 1000);

test.each([
  ["without a deadline", null, null, "NOT_DUE"],
  ["long before it", "11:00:00", null, "NOT_DUE"],
  ["inside the window", "10:20:00", null, "DUE_SOON"],
  ["from the first second of its minute", "10:00:30", null, "PAST_DUE"],
  ["done before it", "09:50:00", "09:49:59", "NOT_DUE"],
  ["done too late", "09:50:00", "09:55:00", "PAST_DUE"],
])("%s a list is %s, done %s: %s", (_name, deadline, completion, status) => {
  const times = {
    deadlineTimestamp: deadline === null ? null : at(deadline),
    completionTimestamp: completion === null ? null : at(completion),
  };
  expect(deriveDueStatus(times, 30)).toBe(status);
});

test("a list done at the very minute of its deadline is not late", () => {
  const deadlineTimestamp = at("10:00:30");
  expect(isPastDue({ deadlineTimestamp, completionTimestamp: at("10:00:00") })).toBe(false);
  expect(isPastDue({ deadlineTimestamp, completionTimestamp: at("10:00:15") })).toBe(true);
});

test("a deadline reads as the time of day and how far off it is, to the nearest unit", () => {
  const [minute, hour, day] = [60, 3600, 86_400];
  const texts: readonly (readonly [number, string])[] = [
    [0, "10:00 am (seconds ago)"],
    [minute, "10:01 am (in a min)"],
    [-44 * minute, "9:16 am (44m ago)"],
    [45 * minute, "10:45 am (in 1h)"],
    [2 * hour + 32 * minute, "12:32 pm (in 3h)"],
    [21 * hour, "7:00 am (in 21h)"],
    [-22 * hour, "12:00 pm (1d ago)"],
    [-36 * hour, "10:00 pm (2d ago)"],
    [25 * day, "10:00 am (in 25d)"],
    [26 * day, "10:00 am (in a month)"],
  ];
  for (const [distance, text] of texts) expect(buildDeadlineText(at("10:00:00") + distance)).toBe(text);
  expect(buildDeadlineText(null)).toBe("No Deadline");
});
