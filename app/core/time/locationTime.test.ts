/*
 * Checks business days and weeks for a location whose day starts at four, then how zones behave on
 * devices that lack them or parse dates strictly. Times are written with their offsets, so the
 * expected moments don't depend on the device.
 */
import { describe, expect, it, onTestFinished, vi } from "vitest";
import { fromSeconds, inZone, onDayInZone, onLocalDay } from ".";
import { recentEntries } from "../logging";
import { timeUtils } from "./locationTime";

const seconds = (time: string) => Date.parse(time) / 1000;

describe("a location in Denver whose day starts at four", () => {
  const denver = timeUtils({ timezone: "America/Denver", dayStartHour: 4, weekStartsOn: 0 });

  // The clock on the wall decides, not the hours passed: on March 8, 04:30 is only three and a
  // half hours after midnight, yet the new day has begun.
  it.each([
    ["an ordinary night", "2026-02-10T03:59:59-07:00", "2026-02-09"],
    ["an ordinary morning", "2026-02-10T04:00:00-07:00", "2026-02-10"],
    ["before four when clocks went forward", "2026-03-08T03:30:00-06:00", "2026-03-07"],
    ["after four when clocks went forward", "2026-03-08T04:30:00-06:00", "2026-03-08"],
    ["before four when clocks went back", "2026-11-01T03:59:59-07:00", "2026-10-31"],
    ["four when clocks went back", "2026-11-01T04:00:00-07:00", "2026-11-01"],
  ])("%s", (_name, time, day) => {
    expect(denver.getDay(seconds(time))).toBe(day);
  });

  it("counts early Sunday to the week before", () => {
    expect(denver.getStartOfWeek(seconds("2026-02-08T05:00:00-07:00"))).toBe("2026-02-08");
    // At 02:00 on Sunday it is still Saturday the 7th for the business, whose week began on
    // February 1.
    expect(denver.getStartOfWeek(seconds("2026-02-08T02:00:00-07:00"))).toBe("2026-02-01");
  });
});

it("takes the device's clock for a zone that the device doesn't know, and says so once", () => {
  const [zone, day] = ["Atlantic/Atlantis", "2026-03-08"];
  expect(inZone(0, zone).format()).toBe(fromSeconds(0).format());
  expect(onDayInZone(day, zone).unix()).toBe(onLocalDay(day).unix());
  const told = recentEntries().filter(({ signature }) => signature === "TIMEZONE_UNKNOWN");
  // Two calls asked for the zone, but the failed search is remembered, so there is one entry.
  expect(told).toMatchObject([{ fields: { timezone: zone } }]);
});

it("knows the zones on a device, whose engine reads no dates but those of the standard", () => {
  const Engine = Date;
  vi.stubGlobal(
    "Date",
    class extends Engine {
      constructor(...parts: [number]) {
        // A text with a slash, such as 3/8/2026, gives an invalid date here; other arguments pass
        // through unchanged.
        super(...(String(parts[0]).includes("/") ? ([Number.NaN] as const) : parts));
      }
    },
  );
  onTestFinished(() => void vi.unstubAllGlobals());
  // Noon is at UTC-6 but the day began at UTC-7, so its start needs an offset of its own.
  const noon = inZone(seconds("2026-03-08T12:30:00-06:00"), "America/Denver");
  expect([noon.format(), noon.startOf("day").format()]).toEqual([
    "2026-03-08T12:30:00-06:00",
    "2026-03-08T00:00:00-07:00",
  ]);
});
