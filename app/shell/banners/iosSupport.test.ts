import { expect, it } from "vitest";
import { device } from "../../platform/device";
import { isIosVersionLeaving } from "./iosSupport";

it.each([
  ["ios", "12.5", true],
  ["ios", "12", true],
  ["ios", "13.3.1", true],
  ["ios", "13", false],
  ["ios", "13.4", false],
  ["ios", "18.0", false],
  ["android", "9", false],
] as const)("knows whether %s %s loses its support: %s", (platform, systemVersion, expected) => {
  expect(isIosVersionLeaving({ ...device.info, platform, systemVersion })).toBe(expected);
});
