/*
 * Sets a date and a device zone, then checks which of two zones is chosen and whether its clock
 * agrees with the device's on that date.
 */
import { afterEach, expect, test } from "vitest";
import { testLocale } from "../../platform/locale/index.node";
import { driveClock } from "../../testing/clock";
import { agreesWithDevice, chooseZone } from "./deviceZone";

const time = driveClock();
afterEach(() => testLocale.set({}));

const WINTER = "2026-01-20";
const SUMMER = "2026-07-20";

// In January Phoenix agrees with a device in Denver, but not 120 days later, so Denver wins
// although it comes second. Against Chicago, Phoenix wins by agreeing today; in July nothing
// agrees and it is taken as the first.
test.each([
  ["America/Denver", "America/Denver", "America/Chicago", WINTER, "America/Denver", true],
  ["America/Chicago", "America/Denver", "America/Chicago", WINTER, "America/Chicago", true],
  ["America/New_York", "America/Denver", "America/Chicago", WINTER, "America/Denver", false],
  // The same clocks under other names.
  ["Europe/Paris", "Europe/Berlin", "Europe/Paris", SUMMER, "Europe/Berlin", true],
  ["America/Denver", "US/Mountain", "America/Chicago", SUMMER, "US/Mountain", true],
  // Clocks that agree for a part of the year.
  ["America/Denver", "America/Phoenix", "America/Denver", WINTER, "America/Denver", true],
  ["America/Los_Angeles", "America/Phoenix", "America/Los_Angeles", SUMMER, "America/Los_Angeles", true],
  ["America/Denver", "America/Phoenix", "America/Chicago", WINTER, "America/Phoenix", true],
  ["America/Denver", "America/Phoenix", "America/Chicago", SUMMER, "America/Phoenix", false],
])("on a device in %s, of %s and %s on %s counts %s", (device, location, company, day, zone, agrees) => {
  time.set(Date.parse(day));
  testLocale.set({ timeZone: device });
  // The order matters: of two zones that agree all year, the first is taken.
  expect(chooseZone([location, company])).toBe(zone);
  expect(agreesWithDevice(zone)).toBe(agrees);
});
