import { beforeEach, expect, test } from "vitest";
import { emptyDatabase } from "../../testing/database.node";

const database = emptyDatabase();
const { write } = database;

beforeEach(async () => {
  for (const table of ["Printer", "DeviceHasPrinter", "DateCode", "DateCodeTemplate"])
    await database.connection.runQuery(`DELETE FROM ${table}`);
});

const THIS = "thisDevice";
const template = { parentId: "t", width: 2, height: 1 };

test("offers the sizes of the templates, each with its default printer", async () => {
  await write({
    DateCodeTemplate: [
      { ...template, id: "t1", parentId: "a" },
      { ...template, id: "t2", parentId: "b" },
      { ...template, id: "t3", width: 4, height: 6 },
      { ...template, id: "t4", height: null },
      { ...template, id: "t5", width: 9, active: 0 },
    ],
    DateCode: [
      { id: "l1", parentTemplateId: "a" },
      { id: "l2", parentTemplateId: "a", active: 0 },
    ],
    Printer: [{ id: "p1", labelSize: "2x1", isDefault: 1 }],
    LabelMedia: [{ id: "m1", name: "Freezer", width: 2.5, height: 1 }],
  });
  const [templates, media] = database.connection.getRepositories("DateCodeTemplate", "LabelMedia");
  expect(await templates.getSortedLabelSizes()).toEqual([
    { size: "2x1", width: 2, height: 1, templatesCount: 2, printerId: "p1" },
    { size: "4x6", width: 4, height: 6, templatesCount: 1, printerId: null },
  ]);
  const configs = await media.getConfigs();
  expect(configs.map(({ name, id, virtual, labelCount }) => [name, id, virtual, labelCount])).toEqual([
    ["Freezer", "m1", 0, 0],
    ["2", null, 1, 0],
    ["2x1", null, 1, 1],
    ["4x6", null, 1, 0],
  ]);
});

test("gives a label and its template with their pictures, and keeps a label's cache beside its values", async () => {
  const vars = { fields: { name: "Soup" }, cache: 1 };
  await write({
    DateCode: [
      {
        id: "l1",
        productName: "Soup",
        parentTemplateId: "t",
        templateVars: JSON.stringify(vars),
        backgroundId: "b1",
      },
    ],
    DateCodeTemplate: [
      {
        ...template,
        id: "t1",
        template: "{}",
        printMarginTop: 0.2,
        backgroundId: "none",
        labelMediaParentId: "s",
      },
    ],
    LabelMedia: [
      { id: "s1", parentId: "s", name: "Freezer", active: 0 },
      { id: "s2", parentId: "s", name: "Freezer" },
    ],
    DateCodeBackground: [{ id: "b1", fileId: "f1" }],
    File: [{ id: "f1", local: "f1.png" }],
  });
  await database.marks();
  const [labels, templates] = database.connection.getRepositories("DateCode", "DateCodeTemplate");
  expect(await labels.getLatestDetails("l1")).toEqual({
    name: "Soup",
    requiresInput: false,
    parentTemplateId: "t",
    productId: null,
    templateVars: vars,
    backgroundUri: "f1.png",
  });
  expect(await templates.getLatestDetails("t1")).toEqual({
    id: "t1",
    template: {},
    templateVars: null,
    backgroundUri: null,
    width: 2,
    height: 1,
    requiresAuth: false,
    requiresInput: false,
    printMargin: { top: 0.2, right: 0.05, bottom: 0.05, left: 0.05 },
    media: { id: "s2", name: "Freezer" },
  });
  await expect(labels.getLatestDetails("none")).rejects.toThrow("no label none");

  expect(await labels.updateLabelCache("l1", { size: [1.5] })).toBe(true);
  expect((await labels.getLatestDetails("l1")).templateVars).toEqual({ ...vars, cache: { size: [1.5] } });
  expect(await labels.updateLabelCache("none", {})).toBe(false);
  // An upload would send the label's older values, and undo what the office has changed meanwhile.
  expect(await database.marks()).toEqual([]);
});

test("labels know their place once its rows are there", async () => {
  const labels = database.connection.getRepository("DateCode");
  expect(await labels.getLabelVariables()).toEqual({});
  await write({
    Company: [{ id: "c", name: "Kitchens", phoneNumber: "555" }],
    Location: [{ id: "l", companyId: "c", name: "Harbour", city: "Port" }],
  });
  const place = { streetAddress: null, state: null, zip: "" };
  expect(await labels.getLabelVariables()).toEqual({
    location: { ...place, id: "l", name: "Harbour", city: "Port", phoneNumber: "" },
    company: { ...place, id: "c", name: "Kitchens", city: null, phoneNumber: "555" },
  });
});

test("a device has its own printers and the shared ones, each by its newest record", async () => {
  const printer = { serial: "S1", labelSize: "2x1", isDefault: 1, labelMediaId: "gone" };
  await write({
    Device: [{ id: THIS }],
    Printer: [
      { ...printer, id: "old", createTime: 1, name: "Prep" },
      { ...printer, id: "new", createTime: 3, name: "Prep" },
      { ...printer, id: "shared", createTime: 2, serial: "S2", isShared: 1 },
      { ...printer, id: "theirs", createTime: 0, serial: "S3" },
    ],
    DeviceHasPrinter: [
      { id: "1", printerId: "old", deviceId: THIS, printOrder: 1 },
      { id: "2", printerId: "new", deviceId: THIS, printOrder: 2 },
      { id: "3", printerId: "theirs", deviceId: "other" },
    ],
  });
  const printers = database.connection.getRepository("Printer");
  expect(await printers.getDeviceManagerPrinters(THIS)).toMatchObject([
    { databaseId: "new", printerName: "Prep", printOrder: 2, labelMediaId: null },
    { databaseId: "shared", printOrder: null },
  ]);
  expect((await printers.getPrintersByLabelSize("2x1", THIS)).map(({ id }) => id)).toEqual(["old", "new"]);
  expect((await printers.getDefaultPrinterBySize("2x1", "third"))?.id).toBe("shared");
  expect(await printers.getDefaultPrinterBySize("4x6", THIS)).toBeUndefined();
});

test("a printer keeps its stock when the office changes that, which makes a new row", async () => {
  const printer = { serial: "S1", isShared: 1, labelMediaId: "first" };
  await write({
    Printer: [
      { ...printer, id: "kitchen", createTime: 2 },
      { ...printer, id: "bar", createTime: 1, serial: "S2", labelMediaId: "withdrawn" },
    ],
    LabelMedia: [
      { id: "first", parentId: "freezer", active: 0 },
      { id: "second", parentId: "freezer", active: 0 },
      { id: "third", parentId: "freezer" },
      { id: "withdrawn", parentId: "withdrawn", active: 0 },
      { id: "other", parentId: "other" },
    ],
  });
  const printers = await database.connection.getRepository("Printer").getDeviceManagerPrinters(THIS);
  expect(printers.map(({ labelMediaId }) => labelMediaId)).toEqual(["third", null]);
});

test("a printer that answers from a new address is reached by Wi-Fi, too", async () => {
  await write({
    Printer: [
      { id: "1", serial: "S", connectionType: '["USB"]' },
      { id: "2", serial: "S", connectionType: '["WiFi"]' },
      { id: "3", serial: "S", active: 0 },
    ],
  });
  await database.marks();
  const printers = database.connection.getRepository("Printer");
  await printers.updatePrinterIpAddress("10.0.0.7", "S");
  expect(await printers.find({ select: ["ipAddress", "connectionType"], order: { id: "ASC" } })).toEqual([
    { ipAddress: "10.0.0.7", connectionType: '["USB","WiFi"]' },
    { ipAddress: "10.0.0.7", connectionType: '["WiFi"]' },
    { ipAddress: null, connectionType: null },
  ]);
  expect(await database.marks()).toEqual(["Printer 1", "Printer 2"]);

  await write({ Printer: [{ id: "0", serial: "S", connectionType: "broken" }] });
  await expect(printers.updatePrinterIpAddress("10.0.0.8", "S")).rejects.toThrow();
  expect(printers.getQueries()).toEqual([]);
});

test("gives the keys of product variables once, in order", async () => {
  const variable = (id: string, key: string, active = 1) => ({ id, key, active });
  await write({
    ProductVariable: [
      variable("1", "size"),
      variable("2", "allergens"),
      variable("3", "size"),
      variable("4", "brand", 0),
    ],
  });
  expect(await database.connection.getRepository("ProductVariable").getAllKeys()).toEqual([
    "allergens",
    "size",
  ]);
});
