/*
 * Runs two tables of cases through the label reader and the sensor search. The first pins which
 * part of a label becomes the id, and how format and length decide the kind. The second checks
 * that ids match despite leading zeros, case or outer spaces, and that the purpose changes the
 * result.
 */
import { expect, test } from "vitest";
import { type KnownSensors, readSensorLabel, type ScanPurpose, findSensor } from "./sensorLabel";

/**
 * Nineteen characters mark a CODE_128 as this kind; cut to 18, the same text is read as LoRaWAN.
 */
const emerson = "1234567890ABCDEF123";

test.each([
  ["QR_CODE", "A1;B2;C3", { hardwareId: "A1", isLora: true }],
  ["CODE_128", "A1;B2;C3", { hardwareId: "C3", isLora: true }],
  ["QR_CODE", "A1;B2,C3", { hardwareId: "A1", isLora: true }],
  ["DATA_MATRIX", "A1,B2;C3", { hardwareId: "A1", isLora: true }],
  ["QR_CODE", " A1 B2 ", { hardwareId: " A1 B2 ", isLora: true }],
  ["CODE_39", "00A1B2C3D4E5", { hardwareId: "00A1B2C3D4E5", isLora: false }],
  ["CODE_93", "not a number", null],
  ["CODE_128", emerson, { hardwareId: emerson, isLora: false }],
  ["CODE_128", emerson.slice(1), { hardwareId: emerson.slice(1), isLora: true }],
  ["EAN_13", "4006381333931", null],
] as const)("a %s with %s", (type, data, expected) => {
  expect(readSensorLabel({ type, data })).toEqual(expected);
});

const stored = (id: string) => ({ id, userReadableId: id.padStart(32, "0") });
const [free, used, both] = [stored("0a1"), stored("b2"), stored("c3")];
/**
 * "mute" has no readable id, which shortens to an empty text, yet an empty scan must not find it.
 */
const sensors: KnownSensors = { nearby: [{ id: "mute" }, free, both], added: [used, both] };

test.each<[string, ScanPurpose, string]>([
  ["0A1", "ADD", "FREE"],
  ["00a1", "REPLACE", "FREE"],
  ["b2", "ADD", "IN_USE"],
  [" B2 ", "ADD", "IN_USE"],
  ["", "ADD", "NOT_FOUND"],
  ["b2", "REPLACE", "FREE"],
  ["c3", "ADD", "IN_USE"],
  ["c3", "REPLACE", "FREE"],
  ["d4", "ADD", "NOT_FOUND"],
])("the sensor %s, scanned to %s, is %s", (id, purpose, kind) => {
  expect(findSensor(id, sensors, purpose).kind).toBe(kind);
});
