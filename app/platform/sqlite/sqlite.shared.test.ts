import { afterEach, beforeEach, expect, test } from "vitest";
import { DatabaseInUseError, type SqlDatabase, sqlite, SUBQUERIES_KEEP_JSON } from ".";

let database: SqlDatabase;

beforeEach(async () => {
  database = await sqlite.open("kitchen.db");
  await database.batch([
    ["CREATE TABLE Item (id TEXT PRIMARY KEY, name TEXT, temperature REAL, photo BLOB)"],
  ]);
});

afterEach(async () => {
  await database.close();
  for (const name of await sqlite.list()) await sqlite.remove(name);
});

const names = async (from = database) =>
  (await from.batch([["SELECT name FROM Item ORDER BY id"]]))[0]?.rows.map((row) => row.name);

test("gives one result for each statement, with rows, affected rows and every kind of value", async () => {
  const photo = Uint8Array.from([0, 1, 255]);
  const results = await database.batch([
    ["INSERT INTO Item VALUES (?, ?, ?, ?), (?, ?, ?, ?)", ["a", "Soup", 63.5, photo, "b", "Fish", -2, null]],
    ["SELECT * FROM Item ORDER BY id"],
    ["UPDATE Item SET name = ? WHERE id = ? RETURNING name", ["Crème brûlée 🍮", "b"]],
    ["DELETE FROM Item WHERE id = 'none'"],
  ]);
  expect(results).toEqual([
    { rows: [], rowsAffected: 2 },
    {
      rows: [
        { id: "a", name: "Soup", temperature: 63.5, photo },
        { id: "b", name: "Fish", temperature: -2, photo: null },
      ],
      rowsAffected: 0,
    },
    { rows: [{ name: "Crème brûlée 🍮" }], rowsAffected: 1 },
    { rows: [], rowsAffected: 0 },
  ]);
});

test("a number that is too large to be exact leaves its row readable", async () => {
  await database.batch([["CREATE TABLE Punch (time INTEGER)"]]);
  const [written, read] = await database.batch([
    ["INSERT INTO Punch VALUES (?) RETURNING time", [2 ** 53]],
    ["SELECT time, 'in' AS kind FROM Punch"],
  ]);
  expect([written?.rows, read?.rows]).toEqual([[{ time: 2 ** 53 }], [{ time: 2 ** 53, kind: "in" }]]);
});

test("takes back a whole batch when one statement fails, and leaves its neighbours alone", async () => {
  const before = database.batch([["INSERT INTO Item (id, name) VALUES ('a', 'before')"]]);
  const failing = database.batch([
    ["INSERT INTO Item (id, name) VALUES ('b', 'lost')"],
    ["INSERT INTO Item (id, name) VALUES ('a', 'twice')"],
  ]);
  const after = database.batch([["INSERT INTO Item (id, name) VALUES ('c', 'after')"]]);
  await expect(failing).rejects.toThrow(/UNIQUE constraint failed: Item.id/);
  await Promise.all([before, after]);
  expect(await names()).toEqual(["before", "after"]);
});

test("writes many rows of several tables as one step", async () => {
  await database.batch([["CREATE TABLE Reading (id INTEGER PRIMARY KEY, value REAL, note TEXT)"]]);
  const items = Array.from({ length: 2_000 }, (_, at) => [`id${at}`, `It's "${at}" \u0000 \n`, at / 3]);
  const readings = [
    [1, 2.5, "Crème brûlée 🍮"],
    [2, null, ""],
    [3, 1e300, null],
    [2 ** 40, -1, "63 °C"],
  ];
  const affected = await database.writeRows(
    [
      { sql: "INSERT INTO Item (id, name, temperature) VALUES (?, ?, ?)", rows: items },
      { sql: "INSERT INTO Reading VALUES (?, ?, ?)", rows: readings },
      {
        sql: "INSERT INTO Item (id, name) VALUES (?, ?) ON CONFLICT (id) DO UPDATE SET name = excluded.name WHERE name <> excluded.name",
        rows: [
          ["id0", "changed"],
          ["id1", items[1]![1]!],
        ],
      },
      { sql: "INSERT INTO Reading VALUES (?, ?, ?)", rows: [] },
    ],
    "NORMAL",
  );
  expect(affected).toEqual([2_000, 4, 1, 0]);
  const [stored, all] = await database.batch([
    ["SELECT id, name, temperature FROM Item WHERE id IN ('id0', 'id1999') ORDER BY id"],
    ["SELECT * FROM Reading"],
  ]);
  expect(stored?.rows.map((row) => Object.values(row))).toEqual([["id0", "changed", 0], items[1_999]]);
  expect(all?.rows.map((row) => Object.values(row))).toEqual(readings);

  const broken = [
    {
      sql: "INSERT INTO Item (id, name) VALUES (?, ?)",
      rows: [
        ["new", "x"],
        ["id5", "y"],
      ],
    },
  ];
  await expect(database.writeRows(broken)).rejects.toThrow(/UNIQUE/);
  expect(await database.batch([["SELECT count(*) AS n FROM Item"]])).toMatchObject([
    { rows: [{ n: 2_000 }] },
  ]);
});

test("one handle for one file; what it wrote is there after closing", async () => {
  expect(await sqlite.open("kitchen.db")).toBe(database);
  await database.batch([["INSERT INTO Item (id, name) VALUES ('a', 'Soup')"]]);
  await database.close();
  await database.close();
  database = await sqlite.open("kitchen.db");
  expect(await names()).toEqual(["Soup"]);
  const [size] = await database.batch([["PRAGMA page_size"]]);
  expect(size?.rows).toEqual([{ page_size: 16_384 }]);

  const all = "SELECT * FROM Item";
  await database.batch([[all], ["ALTER TABLE Item ADD COLUMN unit TEXT DEFAULT '°C'"]]);
  expect((await database.batch([[all]]))[0]?.rows).toMatchObject([{ id: "a", photo: null, unit: "°C" }]);
});

test("copies an open database, and keeps the files of closed ones in order", async () => {
  await database.batch([["INSERT INTO Item (id, name) VALUES ('a', 'Soup')"]]);
  await database.copyTo("backup.db");
  await database.batch([["INSERT INTO Item (id, name) VALUES ('b', 'Fish')"]]);
  await database.copyTo("backup.db");
  expect(await sqlite.list()).toEqual(["backup.db", "kitchen.db"]);
  await expect(sqlite.remove("kitchen.db")).rejects.toThrow(DatabaseInUseError);
  await expect(sqlite.open("../kitchen.db")).rejects.toThrow("Not a database name");

  await sqlite.move("backup.db", "moved.db");
  await sqlite.copy("moved.db", "second.db");
  expect([await sqlite.exists("backup.db"), await sqlite.exists("moved.db")]).toEqual([false, true]);
  const bytes = await sqlite.bytes("second.db");
  expect(new TextDecoder().decode(bytes.subarray(0, 15))).toBe("SQLite format 3");

  const copy = await sqlite.open("second.db");
  expect(await names(copy)).toEqual(["Soup", "Fish"]);
  await copy.close();
  await sqlite.remove("second.db");
  expect(await sqlite.list()).toEqual(["kitchen.db", "moved.db"]);
});

test("says truly whether a subquery's JSON stays JSON", async () => {
  const nested = "json_array(CASE WHEN name <> '' THEN (SELECT json_group_array(id) FROM Item) END)";
  await database.batch([["INSERT INTO Item (id, name) VALUES ('a', 'Soup')"]]);
  const [result] = await database.batch([[`SELECT ${nested} AS answer FROM Item`]]);
  expect(JSON.parse(String(result?.rows[0]?.answer))).toEqual([SUBQUERIES_KEEP_JSON ? ["a"] : '["a"]']);
});
