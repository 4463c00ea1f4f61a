import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { digest } from "../../platform/digest";
import { forgetMarks, insert, leaveLocation, marks, openLocation, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { writeMutation } from "../../testing/writeMutation";
import { executeLocal } from "../execution";

const printer = (name: string, labelSize: string, isDefault: 0 | 1, more = {}) => ({
  id: idOf(name),
  name,
  serial: name,
  labelSize,
  isDefault,
  ...more,
});
const link = (name: string, device = "this") => ({
  id: idOf(`${name}${device}`),
  deviceId: idOf(device),
  printerId: idOf(name),
});

/** This device has A, the default, and B for small labels, C for large ones. D hangs on another device. */
beforeEach(async () => {
  await openLocation();
  await insert("Device", [
    { id: idOf("other"), name: "Other", defaultPrinter: "D" },
    { id: idOf("this"), name: "This", defaultPrinter: "A", companyId: idOf("co") },
  ]);
  await insert("Printer", [
    printer("A", "2x1", 1, { labelOrientation: "Inverted" }),
    printer("B", "2x1", 0),
    printer("C", "4x6", 1),
    printer("D", "2x1", 1),
  ]);
  await insert("DeviceHasPrinter", [link("A"), link("B"), link("C"), link("D", "other")]);
  await forgetMarks();
});
afterEach(leaveLocation);

async function run(field: string, selection: string, input: object): Promise<unknown> {
  const { data, errors } = await executeLocal({
    text: writeMutation(`${field} { ${selection} }`).text,
    variables: { input: { mode: { mode: "LOCATION", id: toGlobalId("Location", idOf("loc")) }, ...input } },
    context: { personId: null, deviceId: idOf("this") },
  });
  return errors ? errors[0]?.message : data?.[field];
}
const printerId = (name: string) => toGlobalId("Printer", idOf(name));
const defaults = async () =>
  (await query("SELECT name FROM Printer WHERE isDefault = 1 AND active = 1 ORDER BY name"))
    .map(({ name }) => name)
    .join("");

test.each([
  ["ZT111", undefined, { dpi: 300, darkness: 25, speed: 6 }],
  ["ZT111", 203, { dpi: 203, darkness: 25, speed: 6 }],
  ["ZD421", 0, { dpi: 203, darkness: 20, speed: 14 }],
])("a new %s with %s dpi prints with %o", async (model, dpi, settings) => {
  const fields =
    "name dpi darkness speed isDefault isShared isActive printOrder labelVerticalOffset labelSize";
  const create = (input: object) =>
    run("createPrinter", `printer { ${fields} }`, { serial: "S9", model, dpi, labelSize: "3x2", ...input });
  const first = { ...settings, name: "S9", isDefault: true, isShared: false, isActive: true, printOrder: 1 };
  expect(await create({})).toEqual({ printer: { ...first, labelVerticalOffset: 0, labelSize: "3x2" } });
  expect(await create({ name: "Bar", isShared: true })).toMatchObject({
    printer: { name: "Bar", isDefault: false, isShared: true, printOrder: 0 },
  });
  expect(await create({ labelSize: "4x6" })).toMatchObject({ printer: { labelVerticalOffset: 3 } });
  expect(
    await query("SELECT DISTINCT deviceId, locationId FROM DeviceHasPrinter WHERE locationId > ''"),
  ).toEqual([{ deviceId: idOf("this"), locationId: idOf("loc") }]);
  expect(await marks()).toEqual(["DeviceHasPrinter", "Printer"]);
});

test("a size has one default printer on a device", async () => {
  const select = "printer { id isDefault } affectedPrinters { name isDefault serial }";
  const make = (name: string) => run("setDefaultPrinter", select, { printerId: printerId(name) });
  expect(await make("B")).toEqual({
    printer: { id: printerId("B"), isDefault: true },
    affectedPrinters: [{ name: "A", isDefault: false, serial: "A" }],
  });
  expect(await defaults()).toBe("BCD");
  expect(await make("B")).toMatchObject({ affectedPrinters: [] });
  expect(await make("X")).toBe("There is no such printer");
  // Another device has made a shared one the default meanwhile.
  await insert("Printer", [printer("E", "2x1", 1, { isShared: 1 })]);
  expect(await make("E")).toMatchObject({ affectedPrinters: [{ name: "B", isDefault: false }] });
});

const update = (name: string, input: object) =>
  run(
    "updatePrinter",
    "printer { isDefault labelSize labelOrientation dpi } affectedPrinters { name isDefault }",
    {
      id: printerId(name),
      ...input,
    },
  );

test("a printer that changes its size leaves the default to the one that is left", async () => {
  // The answer has the stored values of what the input left out.
  expect(await update("A", { isActive: true, labelSize: "4x6", dpi: 300 })).toEqual({
    printer: { isDefault: false, labelSize: "4x6", labelOrientation: "Inverted", dpi: 300 },
    affectedPrinters: [{ name: "B", isDefault: true }],
  });
  expect(await defaults()).toBe("BCD");
  expect(await update("A", { labelSize: "3x2" })).toMatchObject({ printer: { isDefault: true } });
});

test("nobody is left the default of a size that another printer serves", async () => {
  await insert("Printer", [printer("E", "2x1", 1, { isShared: 1, createTime: 1 })]);
  await query("UPDATE Printer SET isDefault = 0 WHERE name = 'A'");
  expect(await update("A", { labelSize: "4x6" })).toMatchObject({ affectedPrinters: [] });
  expect(await defaults()).toBe("CDE");
});

test.each([
  [false, ["BCD", 0]],
  [true, ["CD", 1]],
])("a removed printer, shared: %s, leaves defaults and link %o", async (isShared, expected) => {
  await update("A", { isActive: false, isShared });
  const [row] = await query("SELECT active FROM DeviceHasPrinter WHERE printerId = ?", idOf("A"));
  expect([await defaults(), row?.active]).toEqual(expected);
});

test("a removed printer leaves the default only to the single one of its size that is left", async () => {
  await insert("Printer", [printer("E", "2x1", 0)]);
  await insert("DeviceHasPrinter", [link("E")]);
  const remove = (name: string) => update(name, { isActive: false, isShared: false });
  // People choose between two.
  expect(await remove("A")).toMatchObject({ affectedPrinters: [] });
  expect(await defaults()).toBe("CD");
  // It had no default to leave.
  expect(await remove("B")).toMatchObject({ affectedPrinters: [] });
  expect(await defaults()).toBe("CD");
});

test("a device changes itself alone, and only what it is told to", async () => {
  const device = (input: object) => run("updateDevice", "device { name defaultPrinter }", input);
  expect(await device({ name: "Grill" })).toEqual({ device: { name: "Grill", defaultPrinter: "A" } });
  expect(await device({ defaultPrinter: null })).toEqual({ device: { name: "Grill", defaultPrinter: null } });
  expect(await query("SELECT name, defaultPrinter FROM Device WHERE id = ?", idOf("other"))).toEqual([
    { name: "Other", defaultPrinter: "D" },
  ]);
});

test("a gateway gets new credentials each time that it is set up", async () => {
  const configure = (name: string) =>
    run("configureSensorHub", "sensorHub { id name macAddress }", {
      name,
      macAddress: "aa:bb",
      serialNumber: "42",
    });
  const stored = () =>
    query("SELECT id, name, password, passwordSalt, authTime, active, locationId FROM SensorHub");
  await configure("Bar");
  const [before] = await stored();
  await query("UPDATE SensorHub SET authTime = 5");
  const id = String(before?.id);
  expect(await configure("Kitchen")).toEqual({
    sensorHub: { id: toGlobalId("SensorHub", id), name: "Kitchen", macAddress: "aa:bb" },
  });
  const [after, ...others] = await stored();
  expect(others).toEqual([]);
  expect(after).toMatchObject({ id, name: "Kitchen", authTime: null, active: 1, locationId: idOf("loc") });
  expect(after?.passwordSalt).not.toBe(before?.passwordSalt);
  expect(after?.password).toBe(await digest.sha256((await digest.sha256("42")) + after?.passwordSalt));
  expect(await marks()).toEqual(["SensorHub"]);
});
