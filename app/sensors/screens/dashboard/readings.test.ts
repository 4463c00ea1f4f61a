/*
 * Checks which texts and states the dashboard shows for a sensor, and what it says while alerts
 * are off. Each row of the table supplies fields for a sensor, which pass through `getIssues` and
 * `getShownReadings` in Fahrenheit and are compared as "text state". The clock is set first,
 * because ages and end times are both measured against it.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { alertOn, minutesAgo, readingOf, sensorCalled } from "../../../testing/sensors";
import { getIssues } from "./issues";
import { getBlackoutMessage } from "./lastReading";
import { getShownReadings } from "./readings";

// Noon in Denver, in whatever time zone the tests run.
driveClock(Date.UTC(2026, 2, 11, 18));

/**
 * Temperatures are in Celsius: 0 becomes 32°F, and 3 becomes 37.4, shown as 37°F. The humidity of
 * 54.6 rounds to 55%.
 */
const warm = () => [
  readingOf("TEMPERATURE", 0),
  readingOf("TEMPERATURE_SIMULATED", 3),
  readingOf("HUMIDITY", 54.6),
];

// The rows with 119 and 121 minutes enclose the age at which a value turns stale.
test.each([
  { what: "air and humidity", fields: () => ({ readings: warm() }), texts: ["32°F normal", "55% normal"] },
  {
    what: "food where that is simulated",
    fields: () => ({ readings: warm(), simulation: "FRIDGE" as const }),
    texts: ["37°F normal", "55% normal"],
  },
  { what: "that nothing was measured yet", fields: () => ({ readings: [] }), texts: ["–– normal"] },
  {
    what: "the alert on its reading",
    fields: () => ({ readings: warm(), scenarioEvents: [alertOn("TEMPERATURE")] }),
    texts: ["32°F critical", "55% normal"],
  },
  { what: "a late reading", fields: () => ({ lastReadTime: minutesAgo(119) }), texts: ["39°F normal"] },
  { what: "no reading of hours ago", fields: () => ({ lastReadTime: minutesAgo(121) }), texts: ["–– stale"] },
  {
    what: "no old temperature beside a new humidity",
    // Only the temperature is old here, so its own timestamp has to make it stale while the
    // humidity stays normal.
    fields: () => ({ readings: [readingOf("TEMPERATURE", 4, 300), readingOf("HUMIDITY", 50)] }),
    texts: ["–– stale", "50% normal"],
  },
  {
    what: "no temperature of hours ago beside its alert",
    // The severity of the alert wins over "stale", but the old value stays hidden.
    fields: () => ({ lastReadTime: minutesAgo(300), scenarioEvents: [alertOn("TEMPERATURE")] }),
    texts: ["–– critical"],
  },
])("a sensor shows $what", ({ fields, texts }) => {
  const sensor = sensorCalled("Cooler", fields());
  const shown = getShownReadings(sensor, getIssues(sensor.scenarioEvents), "FAHRENHEIT");
  expect(shown.map(({ text, state }) => `${text} ${state}`)).toEqual(texts);
});

test("alerts are off until a time on the clocks of the location", () => {
  // In seconds. Denver is six hours behind UTC on this day, so 22:00 UTC is 4:00 PM there; 86,400
  // more is the same time a day later, which adds the date.
  const end = Date.UTC(2026, 2, 11, 22) / 1000;
  const inDenver = (isInBlackout: boolean, blackoutEndTimestamp: number | null) =>
    getBlackoutMessage({ isInBlackout, blackoutEndTimestamp }, "America/Denver");
  expect(inDenver(true, end)).toBe("Alerts off until 4:00 PM");
  expect(inDenver(true, end + 86_400)).toBe("Alerts off until 4:00 PM, Mar 12");
  expect(inDenver(true, null)).toBe("Alerts off");
  // An end that has passed gives no message, even while the flag is still true.
  expect(inDenver(true, minutesAgo(1))).toBeNull();
  expect(inDenver(false, null)).toBeNull();
});
