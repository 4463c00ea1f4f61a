/*
 * Checks which text people get for a server's refusal, using fragments of the messages, since
 * toContain compares just a part of the text.
 */
import { expect, test } from "vitest";
import { describeSwap, explainAddError, explainReplaceError, isHardwareAssigned } from "./sensorErrors";

// The last row shows that "Is Required" alone is not recognised and ends as an unknown error.
test.each([
  ["devEUI is required while isActive", "A LoRa Sensor ID is required"],
  ["The SENSOR belongs to Another company", "Sensor ID: A1 is already in use at another company."],
  ["No SensorConfiguration", "This sensor has not been preconfigured"],
  ["You must belong to the location", "Sorry. You do not have permission"],
  ["isActive is false", "Sensor is inactive."],
  ["Is Required", "Error Unknown."],
])("an addition refused with “%s”", (message, text) => {
  expect(explainAddError(message, "A1")).toContain(text);
});

// The first two rows begin alike, so the words after "Could not find" must decide the text.
test.each([
  ["Could not find it in our system", "A1 was not found in our system."],
  ["Could not find what is assigned", "Sensor Not Found"],
  ["No permission", "Sorry. You do not have permission"],
  ["Permission denied", "Error Unknown."],
  ["It is inactive", "Sensor is inactive."],
])("a replacement refused with “%s”", (message, text) => {
  expect(explainReplaceError(message, "A1")).toContain(text);
});

// The name is what stands between "assigned to:" and "See the list". Where that is empty or
// absent, the id stands alone.
test.each([
  ["It is assigned to: Bar fridge See the list", "Bar fridge (a1)"],
  ["It is assigned to: See the list", "a1"],
  ["assigned", "a1"],
])("hardware in use, as “%s”", (message, alias) => {
  expect(isHardwareAssigned(message)).toBe(true);
  // The spaces, zeros and capital of " 00A1 " are there on purpose: the text must show it as a1.
  const text = describeSwap(message, " 00A1 ", "Freezer");
  expect(text).toContain(`The sensor ${alias} is already in use.`);
  expect(text).toContain("a1 will now be associated with Freezer.");
});
