import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { describeCompletion, formatCalendarTime } from "./listTimes";

const at = (time: string) => new Date(time).getTime() / 1000;

driveClock(at("2026-05-20T10:00:00") * 1000);

test.each([
  ["2026-05-20T00:00:00", "Today at 12:00 AM"],
  ["2026-05-19T23:59:00", "Yesterday at 11:59 PM"],
  ["2026-05-21T08:30:00", "Tomorrow at 8:30 AM"],
  ["2026-05-14T08:30:00", "Last Thursday at 8:30 AM"],
  ["2026-05-26T08:30:00", "Tuesday at 8:30 AM"],
  ["2026-05-13T08:30:00", "May 13, 2026 @ 8:30 AM"],
  ["2026-05-27T08:30:00", "May 27, 2026 @ 8:30 AM"],
])("%s reads as people say it", (time, text) => {
  expect(formatCalendarTime(at(time))).toBe(text);
});

test("a list that is over was in time, late or expired", () => {
  const completionTimestamp = at("2026-05-20T09:00:00");
  const due = (seconds: number) =>
    describeCompletion({ completionTimestamp, deadlineTimestamp: completionTimestamp + seconds });
  expect(due(1)).toBe("On-Time Today at 9:00 AM");
  expect(due(0)).toBe("");
  expect(due(-1)).toBe("Late Today at 9:00 AM");
  expect(describeCompletion({ completionTimestamp })).toBe("On-Time Today at 9:00 AM");
  expect(describeCompletion({ completionTimestamp, incompleteCount: 7 })).toBe("Submitted: Today at 9:00 AM");
  expect(describeCompletion({ expireTimestamp: completionTimestamp })).toBe("Expired Today at 9:00 AM");
  expect(describeCompletion({ expireTimestamp: at("2026-05-20T11:00:00") })).toBe("");
});
