import { expect, test } from "vitest";
import { getLastTemperatureText } from "./temperature";

test.each([
  ["3.99", "3.9°F"],
  ["-3.45", "-3.5°F"],
  [0, "0°F"],
  ["", "No temp"],
  [null, "No temp"],
])("%s reads %s", (lastValue, text) => {
  expect(getLastTemperatureText(lastValue, "°F")).toBe(text);
});
