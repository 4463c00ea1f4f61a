import { afterEach, beforeEach, expect, test } from "vitest";
import { sqlite } from "../platform/sqlite";
import { Connection } from "./Connection";
import { entities, type EntityName } from "./entities";
import { writeServerRows } from "./serverRows";

const FILE = `${"b".repeat(32)}.db`;
const TABLES = [
  "DirtyEvent",
  "FeatureToggle",
  "ItemResult",
  "ItemResultHasPeripheral",
  "ItemTemplateHasFilter",
  "LastSyncedTimes",
  "LocalizationText",
  "Printer",
] as const;
let connection: Connection;

beforeEach(async () => {
  connection = await Connection.open(FILE);
  for (const name of TABLES) {
    const table = connection.getRepository(name);
    table.createTable();
    await table.save();
  }
});
afterEach(async () => {
  await connection.close();
  await sqlite.remove(FILE);
});

const receive = (name: EntityName, keys: string[], rows: (string | number | null)[][], syncedTime = 100) =>
  writeServerRows(connection, [{ entity: entities[name], keys, rows, syncedTime }]);

test("adds new rows with their defaults, and changes known ones only where the server sent something", async () => {
  await receive("Printer", ["id", "name", "ipAddress"], [["p1", "Prep", "10.0.0.1"]]);
  const printers = connection.getRepository("Printer");
  const stored = await printers.findOne();
  expect(stored).toMatchObject({ id: "p1", name: "Prep", active: 1, isDefault: 0, syncedTime: 100 });

  await connection.runQuery("UPDATE Printer SET active = 0");
  await receive("Printer", ["name", "id", "no such column"], [["Bar", "p1", "x"]], 200);
  expect(await printers.find()).toEqual([{ ...stored, name: "Bar", active: 0, syncedTime: 200 }]);
});

test("a value that may not be missing gets its default, also where a row ends early", async () => {
  const keys = ["id", "active", "filterType", "filterId"];
  await receive("ItemTemplateHasFilter", keys, [
    ["f1", null, null, "a"],
    ["f2", 0],
  ]);
  const filters = await connection.getRepository("ItemTemplateHasFilter").find({ order: { id: "ASC" } });
  const common = { filterType: "AssetTemplate", syncedTime: 100 };
  expect(filters).toMatchObject([
    { id: "f1", active: 1, filterId: "a", ...common },
    { id: "f2", active: 0, filterId: null, ...common },
  ]);
});

test("leaves a changed row alone until its change has gone up, but not its neighbours", async () => {
  await receive(
    "ItemResult",
    ["id", "resultDouble"],
    [
      ["r1", 1],
      ["r2", 1],
    ],
  );
  const results = connection.getRepository("ItemResult");
  results.update({ id: "r1", resultDouble: 5 });
  await results.save();

  expect(
    await receive(
      "ItemResult",
      ["id", "resultDouble"],
      [
        ["r1", 2],
        ["r2", 2],
      ],
    ),
  ).toBe(1);
  // A mark names an id that is also the key of this table, but the table's own row has no mark.
  await receive("ItemResultHasPeripheral", ["itemResultId", "peripheralId"], [["r1", "old"]]);
  await receive("ItemResultHasPeripheral", ["itemResultId", "peripheralId"], [["r1", "new"]]);
  expect(await results.find({ select: ["resultDouble"], order: { id: "ASC" } })).toEqual([
    { resultDouble: 5 },
    { resultDouble: 2 },
  ]);
  expect(await connection.getRepository("ItemResultHasPeripheral").findOne()).toMatchObject({
    peripheralId: "new",
  });

  await connection.runQuery("DELETE FROM DirtyEvent");
  expect(await receive("ItemResult", ["id", "resultDouble"], [["r1", 3]])).toBe(1);
});

test("writes nothing for a row that stays as it is, except that the server has it now", async () => {
  const results = connection.getRepository("ItemResult");
  results.create({ id: "r1", resultDouble: 1, active: 1 });
  await results.save({ skipDirtyEvents: true });
  const again = (value: number, time: number) =>
    receive("ItemResult", ["id", "resultDouble"], [["r1", value]], time);
  expect([await again(1, 100), await again(1, 200), await again(2, 300)]).toEqual([1, 0, 1]);
  expect(await results.findOne()).toMatchObject({ resultDouble: 2, syncedTime: 300 });
});

test("a row that was overtaken on its way does not take the place of a newer one", async () => {
  const rows = { entity: entities.ItemResult, keys: ["id", "resultDouble"] };
  await writeServerRows(connection, [{ ...rows, rows: [["r1", 1]], syncedTime: 100 }]);
  await connection.runQuery("INSERT INTO LastSyncedTimes VALUES ('APP', 300)");
  const late = (syncedTime: number) =>
    writeServerRows(connection, [{ ...rows, rows: [["r1", 2]], syncedTime, unlessNewer: true }]);
  expect([await late(50), await late(200), await late(400)]).toEqual([0, 0, 1]);
});

test("many changes to known rows, some of which move to another list", async () => {
  const keys = ["id", "listInstanceId", "resultText"];
  const rowsOf = (text: string, list: (at: number) => string) =>
    Array.from({ length: 1500 }, (_, at) => [`r${at}`, list(at), text]);
  await receive(
    "ItemResult",
    keys,
    rowsOf("before", () => "monday"),
  );
  const results = connection.getRepository("ItemResult");
  results.update({ id: "r0", resultText: "entered here" });
  await results.save();

  const moved = rowsOf("after", (at) => (at < 3 ? "tuesday" : "monday"));
  await receive("ItemResult", keys, [...moved, ["new", "tuesday", "after"]], 200);
  expect(
    await connection.runQuery(
      "SELECT listInstanceId, resultText, syncedTime, count(*) AS count FROM ItemResult GROUP BY 1, 2, 3",
    ),
  ).toEqual([
    { listInstanceId: "monday", resultText: "after", syncedTime: 200, count: 1497 },
    { listInstanceId: "monday", resultText: "entered here", syncedTime: 100, count: 1 },
    { listInstanceId: "tuesday", resultText: "after", syncedTime: 200, count: 3 },
  ]);
});

test("knows a marked row by all of its key", async () => {
  const keys = ["languageId", "localizedText", "localizationSetId"];
  await receive("LocalizationText", keys, [
    ["en", "Soup", "s1"],
    ["es", "Sopa", "s1"],
  ]);
  const texts = connection.getRepository("LocalizationText");
  texts.update({ localizationSetId: "s1", languageId: "en", localizedText: "Broth" });
  await texts.save();
  await receive("LocalizationText", keys, [
    ["en", "Stew", "s1"],
    ["es", "Guiso", "s1"],
  ]);
  expect((await texts.find({ order: { languageId: "ASC" } })).map((text) => text.localizedText)).toEqual([
    "Broth",
    "Guiso",
  ]);
});

test("takes what the device keeps to itself from nobody, and nothing from a row without its key", async () => {
  await receive("FeatureToggle", ["uniqueId", "activated", "localActivated"], [["A", 1, 1]]);
  expect(await connection.getRepository("FeatureToggle").findOne()).toMatchObject({ localActivated: null });
  await expect(receive("FeatureToggle", ["activated"], [[1]])).rejects.toThrow("without their key uniqueId");
});
