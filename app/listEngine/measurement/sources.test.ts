/*
 * Checks which sources an item may take its value from, which sensor reading counts, how that
 * reading is shown and which neighbouring items can be measured in the same way. The item helper
 * builds on a template that allows no source, so each case switches on just what it tests. The
 * clock is fixed, because the age of a reading decides whether it is valid.
 */
import { expect, test } from "vitest";
import {
  getAllowedMeasurementControl,
  getConvertedSensorTemperature,
  getLastSensorTemperatureReading,
  getMeasurementControlTypeByLastRecorded,
  getMeasurementItemSlidingWindow,
  isSensorReadingValid,
  type MeasuredItem,
  type MeasurementSource,
} from ".";
import { driveClock } from "../../testing/clock";

/**
 * Simulation is on here, so lists other than logs ask for the simulated reading.
 */
const device = { id: "device", simulation: "FREEZER", simulationSensitivity: "CORE" };
/**
 * The template is written after the other fields, so an itemTemplate inside "more" would be
 * replaced.
 */
const item = (template: MeasuredItem["itemTemplate"], more: MeasuredItem = {}): MeasuredItem => ({
  ...more,
  itemTemplate: { type: "MEASUREMENT", unit: "FAHRENHEIT", requireProbe: "NOT_ALLOWED", ...template },
});

test.each([
  ["nothing", item({}), []],
  ["what people type", item({ manualEntryEnabled: true }), ["manual"]],
  ["a probe where one is required", item({ requireProbe: "REQUIRED" }), ["probe"]],
  ["no probe for weights", item({ requireProbe: "REQUIRED", unit: "POUND" }), []],
  ["no sensor where none is connected yet", item({ sensorEnabled: true }), []],
  [
    "the sensor first",
    item({ sensorEnabled: true, probeEnabled: true, manualEntryEnabled: true, sensorZone: { device } }),
    ["sensor", "probe", "manual"],
  ],
])("an item takes %s", (_, itemResult, sources) => {
  expect(getAllowedMeasurementControl(itemResult)).toEqual(sources);
  // Where no source is allowed, the default falls back to manual.
  expect(getMeasurementControlTypeByLastRecorded(itemResult)).toBe(sources[0] ?? "manual");
  // A recorded 0 is a value, so the peripheral now decides the source, even where the template
  // allows no probe.
  const recorded = { ...itemResult, resultDouble: 0, peripheral: { type: "TEMPERATURE_PROBE" } };
  expect(getMeasurementControlTypeByLastRecorded(recorded)).toBe("probe");
});

const NOW = 1_750_000_000;
// The clock takes milliseconds, while readings carry unix seconds.
driveClock(NOW * 1000);

test("the newest reading of the kind that the list asks for counts, for less than an hour", () => {
  // The age in seconds doubles as the value, which tells the readings apart.
  const reading = (type: string, age: number) => ({ type, value: age, readingTimestamp: NOW - age });
  const [air, food] = [reading("TEMPERATURE", 3600), reading("TEMPERATURE_SIMULATED", 3599)];
  // The copy with value 1 shares its timestamp with food; the stable sort keeps food ahead because
  // it comes first.
  const readings = [reading("TEMPERATURE_SIMULATED", 9000), food, { ...food, value: 1 }, air];
  const readOn = (listType: string) =>
    getLastSensorTemperatureReading({
      itemTemplate: null,
      listInstance: {
        listTemplate: { listType },
        workflowInstance: { sensorDevice: { ...device, readings } },
      },
    });
  expect([readOn("TASK"), readOn("LOG")]).toEqual([food, air]);
  const empty = { ...food, value: null };
  // The limit is strict: 3599 seconds old passes, 3600 does not. The third reading is recent but
  // has no value.
  expect([food, air, empty, undefined].map(isSensorReadingValid)).toEqual([true, false, false, false]);
});

// 2.8°C is 37.04°F and shows as 37. Halves round upwards, so 2.25 gives 2.3 but -2.25 gives -2.2.
// A percentage is rounded without conversion.
test.each([
  [2.8, "FAHRENHEIT", 37],
  [2.25, "CELSIUS", 2.3],
  [-2.25, "CELSIUS", -2.2],
  [36.64, "PERCENT", 36.6],
])("%d is shown in %s as %d", (value, unit, shown) => {
  expect(getConvertedSensorTemperature(value, unit)).toBe(shown);
});

test("from one measurement to the next that can be taken the same way", () => {
  const byHand = { ...item({ manualEntryEnabled: true }), id: "typed" };
  const itemResults = [
    { ...byHand, id: "first" },
    null,
    { id: "note", itemTemplate: { type: "TEXT" } },
    { ...byHand, id: "hidden", isDisplayed: false },
    { ...byHand, id: "ignored" },
    { ...byHand, id: "submitted", isSwept: true },
    { ...item({ requireProbe: "REQUIRED" }), id: "probed" },
    { id: "number", itemTemplate: { type: "NUMBER" } },
    byHand,
  ];
  const config = { itemResults, currentMeasurementItemId: "number", ignoredItems: ["ignored"] };
  // Lists the ids as previous, current, next. A missing neighbour shows as undefined, whereas an
  // empty result gives an empty list.
  const around = (more: { readonly type: MeasurementSource; readonly [option: string]: unknown }) =>
    Object.values(getMeasurementItemSlidingWindow({ ...config, ...more })).map((found) => found?.id);
  // Going back from "number", the probed item cannot be typed in, and the submitted, ignored,
  // hidden, text and null entries drop out, which leaves "first".
  expect(around({ type: "manual" })).toEqual(["first", "number", "typed"]);
  // An administrator may type in a value that others must measure, so the probed item becomes the
  // previous one.
  expect(around({ type: "manual", isDeviceAdmin: true })).toEqual(["probed", "number", "typed"]);
  // The typed items forbid a probe and a NUMBER item never takes one, so no neighbour is left.
  expect(around({ type: "probe", currentMeasurementItemId: "probed" })).toEqual([
    undefined,
    "probed",
    undefined,
  ]);
  // An id that is not in the list gives no window at all.
  expect(around({ type: "manual", currentMeasurementItemId: "gone" })).toEqual([]);
});
