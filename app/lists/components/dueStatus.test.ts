/*
 * Checks the status, lateness and wording of deadlines while the clock stands at 10:00:00, which
 * the expected values are reckoned from.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { buildDeadlineText, deriveDueStatus, isPastDue } from "./dueStatus";

/**
 * A time without a zone is parsed as local time. The division turns milliseconds into the seconds
 * that the tested functions take.
 */
const at = (time: string) => new Date(`2026-05-20T${time}`).getTime() / 1000;

driveClock(at("10:00:00") * 1000);

// The window is 30 minutes. For 10:20 it opens at 9:50, so 10:00 lies inside it. A deadline of
// 10:00:30 is cut to 10:00:00, which has already been reached.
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
  // The deadline counts as 10:00:00, and isPastDue asks for a later time, not an equal one.
  expect(isPastDue({ deadlineTimestamp, completionTimestamp: at("10:00:00") })).toBe(false);
  expect(isPastDue({ deadlineTimestamp, completionTimestamp: at("10:00:15") })).toBe(true);
});

test("a deadline reads as the time of day and the time until then, which is never rounded up", () => {
  expect(buildDeadlineText(at("15:05:00"))).toBe("3:05 pm (in 5h)");
  expect(buildDeadlineText(at("12:32:00"))).toBe("12:32 pm (in 2h)");
  expect(buildDeadlineText(at("09:01:00"))).toBe("9:01 am (59m ago)");
  expect(buildDeadlineText(at("15:05:00") - 2 * 86_400)).toBe("Mon 3:05 pm (1d ago)");
  // The full distance is 3 days, 23 hours and 5 minutes, of which only the days are kept.
  expect(buildDeadlineText(at("09:05:00") + 4 * 86_400)).toBe("Sun 9:05 am (in 3d)");
  // A display time equal to now is no longer ahead, so it is not announced.
  expect(buildDeadlineText(null, at("10:00:00"))).toBe("No Deadline");
  expect(buildDeadlineText(null, at("05:00:00") + 86_400)).toBe("Tomorrow at 5:00 AM");
});
