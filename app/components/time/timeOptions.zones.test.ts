/*
 * Checks the offered quarter hours and their texts against a clock that the tests set, because
 * `buildTimeRange` starts from the present and names days relative to it. `buildDayTimeRange`
 * depends on the given timestamp alone. The last test repeats both on days of 23 and 25 hours.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { setAppLanguage } from "../../core/languages/appLanguage";
import { fromSeconds } from "../../core/time";
import { driveClock } from "../../testing/clock";
import { buildDayTimeRange, buildTimeRange } from "./timeOptions";

/**
 * Hours above 23 run on into later days: `at(49, 5)` is 01:05 on June 10.
 */
const at = (hour: number, minute: number, second = 0) =>
  new Date(2027, 5, 8, hour, minute, second).getTime() / 1000;
const clock = driveClock();
const setTime = (...time: Parameters<typeof at>) => clock.set(at(...time) * 1000);

test("offers quarter hours from the next one to the end of tomorrow", () => {
  setTime(22, 7);
  const { labels, selectedTimestamp } = buildTimeRange();
  expect(selectedTimestamp).toBe(at(22, 15));
  expect(labels.slice(0, 2)).toEqual(["10:15 PM Today", "10:30 PM Today"]);
  // Seven quarters after 22:15 it is midnight. It bears no day's name because it still counts as
  // today.
  expect(labels.slice(7, 9)).toEqual(["12:00 Midnight", "12:15 AM Tomorrow"]);
  expect(labels).toContain("12:00 Noon Tomorrow");
  expect(labels.at(-1)).toBe("12:00 Midnight Tomorrow");
});

test("starts at the coming midnight, or at a quarter hour that has just begun", () => {
  setTime(23, 50);
  expect(buildTimeRange().labels.slice(0, 2)).toEqual(["12:00 Midnight", "12:15 AM Tomorrow"]);
  // The seconds are cut off before rounding up. Otherwise 10:00:30 would lead to 10:15.
  setTime(10, 0, 30);
  expect(buildTimeRange().values[0]).toBe(at(10, 0));
});

test("noon and midnight have names in other languages, too", async () => {
  setTime(22, 7);
  await setAppLanguage("ja");
  // The language is shared with the other tests, so it is put back even if an expectation fails.
  onTestFinished(() => setAppLanguage("en"));
  const { labels } = buildTimeRange();
  expect([labels[7], labels.at(-1)]).toEqual(["深夜0:00", "深夜0:00 明日"]);
  expect(labels).toContain("正午 明日");
});

test("reaches a later time that is chosen, and keeps one that is not offered", () => {
  setTime(10, 0);
  // The list runs to the first quarter after 01:05, which is 01:15. The chosen 01:05 is returned
  // as it is, without being among the values.
  const { labels, values, selectedTimestamp } = buildTimeRange(at(49, 5));
  expect(labels.at(-1)).toBe("01:15 AM After Tomorrow");
  expect(values).not.toContain(selectedTimestamp);
  expect(buildTimeRange(at(3, 0)).selectedTimestamp).toBe(at(3, 0));
});

test("offers a whole day, and the time that is nearest", () => {
  const { labels, selectedTimestamp } = buildDayTimeRange(at(10, 7, 30));
  expect([labels.length, labels[0], ...labels.slice(-2)]).toEqual([97, "12:00 AM", "11:45 PM", "11:59 PM"]);
  // 10:07:30 lies exactly between 10:00 and 10:15, and of two equally near times the earlier one
  // stays.
  expect(selectedTimestamp).toBe(at(10, 0));
  expect(fromSeconds(buildDayTimeRange(at(23, 58)).selectedTimestamp).format("HH:mm:ss")).toBe("23:59:59");
});

afterEach(() => vi.unstubAllEnvs());

// Four quarters an hour and the last second make 23 * 4 + 1 = 93 and 25 * 4 + 1 = 101.
test.each([
  ["has an hour less", "2026-03-08T05:10:00Z", 93],
  ["has an hour more", "2026-11-01T06:10:00Z", 101],
])("a day that %s ends at midnight too", (_name, now, count) => {
  vi.stubEnv("TZ", "America/New_York");
  clock.set(Date.parse(now));
  const { labels } = buildDayTimeRange(clock.now() / 1000);
  expect([labels.length, ...labels.slice(-2)]).toEqual([count, "11:45 PM", "11:59 PM"]);
  const next = buildTimeRange();
  // It is 00:10 on the short day, and 01:10 for the second time on the long one. Quarters are
  // counted in unix seconds, so the next is 5 minutes away on both.
  expect(next.selectedTimestamp * 1000).toBe(clock.now() + 5 * 60_000);
  expect(next.labels).toContain("12:00 Midnight");
  expect(next.labels.at(-1)).toBe("12:00 Midnight Tomorrow");
});
