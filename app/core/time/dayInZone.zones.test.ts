/*
 * Checks that a day or time in a named zone gives one fixed moment, whatever zone the device is
 * in.
 */
import { afterEach, expect, test, vi } from "vitest";
import { onDayInZone } from ".";

afterEach(() => vi.unstubAllEnvs());

const DEVICES = [
  "America/New_York",
  "America/Los_Angeles",
  "Europe/Berlin",
  "Africa/Cairo",
  "Pacific/Auckland",
];

// For 01:30 on November 1 the larger offset, UTC-4, gives 05:30Z, before the change at 06:00Z, so
// the first of the two counts. For 02:00 it gives 06:00Z, where UTC-5 already holds, hence 07:00Z.
test.each([
  ["a day of another zone's change of clocks", "2026-03-08", "America/Denver", "2026-03-08T07:00Z"],
  ["the same day where clocks never change", "2026-03-08 02:30", "Pacific/Honolulu", "2026-03-08T12:30Z"],
  ["an hour that comes twice", "2026-11-01 01:30", "America/New_York", "2026-11-01T05:30Z"],
  ["the hour after it", "2026-11-01 02:00", "America/New_York", "2026-11-01T07:00Z"],
  ["a missing hour", "2026-03-08 02:30", "America/New_York", "2026-03-08T07:30Z"],
  ["a day without midnight", "2026-04-24", "Africa/Cairo", "2026-04-23T22:00Z"],
  ["a day with two midnights", "2026-10-25", "Atlantic/Azores", "2026-10-25T00:00Z"],
  ["half an hour that comes twice", "2026-04-05 01:45", "Australia/Lord_Howe", "2026-04-04T14:45Z"],
])("%s begins at the same time, wherever the device is", (_, day, zone, time) => {
  for (const device of DEVICES) {
    vi.stubEnv("TZ", device);
    expect(onDayInZone(day, zone).toISOString(), `on a device in ${device}`).toBe(
      new Date(time).toISOString(),
    );
  }
});
