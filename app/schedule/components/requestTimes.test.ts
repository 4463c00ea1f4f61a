/*
 * Checks the texts for the time of a decision against a table of dates, from the same day back to
 * more than a year before. Each row is formatted in three ways: alone, beside a reason, and for
 * the card of a person's details.
 */
import { expect, test } from "vitest";
import { onLocalDay } from "../../core/time";
import { driveClock } from "../../testing/clock";
import { formatPersonDetailsCardTimestamp, formatTimeOfDecision } from "./requestTimes";

// The expected texts depend on the present day: "Today" in the first row holds only while the
// clock stands on March 11, 2026.
driveClock();

test.each([
  { made: "2026-03-11 09:00", short: "Today at 9:00 AM", besideReason: "today", asked: "9:00 AM today" },
  {
    made: "2026-03-10 09:30",
    short: "Yesterday at 9:30 AM",
    besideReason: "1 day",
    asked: "9:30 AM yesterday",
  },
  { made: "2026-03-01 09:30", short: "Mar 1, 2026", besideReason: "10 days", asked: "9:30 AM Mar 1" },
  { made: "2026-01-30 09:30", short: "Jan 30, 2026", besideReason: "a month ago", asked: "9:30 AM Jan 30" },
  { made: "2025-12-31 09:30", short: "Dec 31, 2025", besideReason: "2 months", asked: "9:30 AM Dec 31" },
  { made: "2025-02-04 09:30", short: "Feb 4, 2025", besideReason: "a year ago", asked: "9:30 AM Feb 4" },
])("a decision of $made reads $short, and beside a reason $besideReason", (row) => {
  // Rows are written in local time, and the functions take seconds.
  const time = onLocalDay(row.made).unix();
  const texts = [
    formatTimeOfDecision(time, false),
    formatTimeOfDecision(time, true),
    formatPersonDetailsCardTimestamp(time),
  ];
  expect(texts).toEqual([row.short, row.besideReason, row.asked]);
});
