import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { atHour } from "../../testing/shifts";
import { formatPersonDetailsCardTimestamp, formatTimeOfDecision } from "./requestTimes";

driveClock();

const DAY = 24;

test.each([
  { ago: 0.5, short: "Today at 9:00 AM", besideReason: "today", asked: "9:00 AM today" },
  { ago: DAY, short: "Yesterday at 9:30 AM", besideReason: "1 day", asked: "9:30 AM yesterday" },
  { ago: 10 * DAY, short: "Mar 1, 2026", besideReason: "10 days", asked: "9:30 AM Mar 1" },
  { ago: 40 * DAY, short: "Jan 30, 2026", besideReason: "a month ago", asked: "9:30 AM Jan 30" },
  { ago: 70 * DAY, short: "Dec 31, 2025", besideReason: "2 months", asked: "9:30 AM Dec 31" },
  { ago: 400 * DAY, short: "Feb 4, 2025", besideReason: "a year ago", asked: "9:30 AM Feb 4" },
])("a decision $ago hours ago reads $short, and beside a reason $besideReason", (row) => {
  const time = atHour(9.5) - row.ago * 3600;
  const texts = [
    formatTimeOfDecision(time, false),
    formatTimeOfDecision(time, true),
    formatPersonDetailsCardTimestamp(time),
  ];
  expect(texts).toEqual([row.short, row.besideReason, row.asked]);
});
