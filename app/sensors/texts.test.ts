/*
 * Checks the short texts that people read around sensors: time spans, alert descriptions, trimmed
 * ids and names, and values read from a query string. The alert tests share one base event and
 * vary its value, times or rule, then compare the whole wording. Bounds are in degrees Celsius, so
 * expected texts in Fahrenheit also cover the conversion.
 */
import { describe, expect, it, onTestFinished } from "vitest";
import { setAppLanguage } from "../core/languages";
import { nowInSeconds } from "../core/time";
import { driveClock } from "../testing/clock";
import { getScenarioEventDescription } from "./alertTexts";
import { trimPaddedZeros } from "./devices";
import { formatDuration } from "./formatDuration";
import { trimString } from "./names";
import { readQuery } from "./paths";

driveClock();

// Spans under a minute read as one minute, and the sign is dropped. The fourth case is one day,
// one hour and 61 seconds; its last second does not show. With start and end, 4600 - 1000 = 3600
// seconds gives one hour, while an end alone gives the blank value.
it.each([
  [{ duration: 0 }, "1 minute"],
  [{ duration: 30 }, "1 minute"],
  [{ duration: -7200 }, "2 hours"],
  [{ duration: 86_400 + 3600 + 61 }, "1 day 1 hour 1 minute"],
  [{ duration: 2700 }, "45 minutes"],
  [{ start: 1000, end: 4600 }, "1 hour"],
  [{ end: 4600, blankValue: "?" }, "?"],
  [{}, "--"],
])("a span of %o reads %s", (span, text) => expect(formatDuration(span)).toBe(text));

const temperatureScale = "FAHRENHEIT" as const;
/**
 * For OUTSIDE, reading is the lower bound and secondReading the upper one: 0°C is 32°F, and 5°C is
 * 5 * 9 / 5 + 32 = 41°F.
 */
const outside = { readingType: "TEMPERATURE", behavior: "OUTSIDE", reading: 0, secondReading: 5 };

describe("an alert", () => {
  it.each([
    ["on the upper bound", 5, "Temperature above 41°F"],
    ["on the lower bound", 0, "Temperature below 32°F"],
    ["between them", 3, "Temperature outside 32°F and 41°F"],
  ])("says which side was broken: %s", (_, value, medium) => {
    // A value equal to a bound names that side alone; 3 lies between them, so the text names both.
    const scenarioEvent = { ...outside, value, endTimestamp: 1 };
    expect(getScenarioEventDescription({ scenarioEvent, temperatureScale })).toMatchObject({
      medium,
      long: medium,
    });
  });

  it("keeps a number before its unit in Arabic", async () => {
    // Registered before the switch, so that English comes back even when an expectation fails and
    // later tests do not run in Arabic.
    onTestFinished(() => setAppLanguage("en"));
    await setAppLanguage("ar");
    const scenarioEvent = { ...outside, value: 5, endTimestamp: 1 };
    const { medium } = getScenarioEventDescription({ scenarioEvent, temperatureScale });
    // The left-to-right mark before the number keeps it ahead of its unit within right-to-left
    // text.
    expect(medium).toMatch(/\u200e41°F$/);
  });

  it("says how long it has lasted, and names the food where a sensor simulates it", () => {
    const scenarioEvent = {
      ...outside,
      readingType: "TEMPERATURE_SIMULATED",
      behavior: "ABOVE",
      startTimestamp: nowInSeconds() - 3600,
      sensorDevice: { simulation: "FRIDGE" },
    };
    expect(getScenarioEventDescription({ scenarioEvent, temperatureScale })).toEqual({
      long: "Food simulation above 32°F for 1 hour",
      medium: "Food simulation above 32°F",
      short: "Food Simulation Above",
    });
  });

  it("counts together what a rule adds up", () => {
    // The window is in seconds: 604,800 / 86,400 = 7 days.
    const scenario = { conditionType: "CUMULATIVE", window: 604_800 };
    const scenarioEvent = { ...outside, behavior: "ABOVE", duration: 7200, scenario };
    const { long } = getScenarioEventDescription({ scenarioEvent, temperatureScale: "CELSIUS" });
    expect(long).toBe("Temperature above 0°C for 2 hours in 7 days");
  });
});

it("reads ids, names and addresses as they were meant", () => {
  expect([trimPaddedZeros("0000a84"), trimPaddedZeros(""), trimPaddedZeros("--")]).toEqual(["a84", "", "--"]);
  // Six letters fit the limit of 6; the seventh is cut and three dots are added beyond the limit.
  expect([trimString("Cooler", 6), trimString("Coolers", 6), trimString(null)]).toEqual([
    "Cooler",
    "Cooler...",
    "--",
  ]);
  // Only the flag becomes a boolean. Digits stay text, or "007" would lose its zeros.
  expect(readQuery("?details=true&hubName=12&hubId=007")).toEqual({
    details: true,
    hubName: "12",
    hubId: "007",
  });
});
