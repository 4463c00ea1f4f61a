import { afterEach, beforeEach, expect, test } from "vitest";
import { FIRST_MIGRATION, migrations } from ".";
import { sqlite } from "../../platform/sqlite";
import { Connection } from "../Connection";
import { entities } from "../entities";
import type { Entity } from "../entities/declare";
import { applyMigrations } from "./applyMigrations";
import { LATEST_MIGRATION, MIGRATIONS } from "./latest";
import { migrateUp } from "./migrateUp";

const FILE = `${"a".repeat(32)}.db`;
let connection: Connection;

beforeEach(async () => {
  connection = await Connection.open(FILE);
});
afterEach(async () => {
  await connection.close();
  await sqlite.remove(FILE);
});

const tablesInFile = Object.values<Entity>(entities).filter(
  ({ options, tableName }) => !options.temporary && tableName !== "Migration",
);

/** As an older version of the application left it, with none of the known migrations applied. */
const makeOldDatabase = () =>
  connection.executeSql([
    ["CREATE TABLE Migration (id TEXT PRIMARY KEY, name TEXT, applyTime INTEGER, syncTime INTEGER)"],
    ["INSERT INTO Migration VALUES ('1', 'migration1000000000000', 0, 1)"],
  ]);

test.each([
  ["a new database", async () => []],
  ["an old one, step by step", makeOldDatabase],
])("gives %s the declared tables", async (_, prepare) => {
  await prepare();
  await migrateUp(connection);
  for (const entity of tablesInFile) {
    const info = await connection.runQuery("SELECT * FROM pragma_table_info(?)", [entity.tableName]);
    const found = info.map(({ name, type, notnull, dflt_value, pk }) => ({
      name,
      // Both kinds of number columns store both kinds of numbers as they come.
      isText: String(type).toLowerCase() === "text",
      key: pk,
      notNull: pk ? undefined : notnull,
      default: dflt_value === "NULL" ? null : dflt_value,
    }));
    const declared = entity.columns.map(({ name, type, nullable, defaultValue }) => {
      const key = entity.primaryKeys.indexOf(name) + 1;
      const text = typeof defaultValue === "string" ? `'${defaultValue}'` : String(defaultValue);
      // Some old migrations add a column without its default. New rows get it all the same.
      const missing = found.find((column) => column.name === name)?.default === null;
      return {
        name,
        isText: type === "text",
        key,
        notNull: key ? undefined : Number(!nullable),
        default: missing || defaultValue == null ? null : text,
      };
    });
    const inOrder = (columns: typeof found) =>
      columns.toSorted((a, b) => (String(a.name) < String(b.name) ? -1 : 1));
    expect.soft(inOrder(found), entity.tableName).toEqual(inOrder(declared));
  }
});

test("asks for every downloaded table once, until the download has recorded its time", async () => {
  const first = await migrateUp(connection);
  const names = Object.keys(migrations).sort();
  expect([names.length, names.at(-1)]).toEqual([MIGRATIONS, LATEST_MIGRATION]);
  expect(first).toEqual({
    resyncTables: tablesInFile.filter((entity) => entity.syncDown).map((entity) => entity.tableName),
    resyncMigrations: names,
    unknownMigrations: [],
    replacesDamaged: false,
  });
  expect(await migrateUp(connection)).toEqual(first);

  await connection.getRepository("Migration").setMigrationSyncTime(1_700_000_000, names);
  expect(await migrateUp(connection)).toEqual({
    resyncTables: [],
    resyncMigrations: [],
    unknownMigrations: [],
    replacesDamaged: false,
  });
});

test("a failed migration leaves nothing behind and runs again at the next start", async () => {
  const steps = {
    migration1000000000001: { up: () => [["CREATE TABLE Pan (id text)"]] as const, resyncTables: [] },
    migration1000000000002: {
      up: () => [["ALTER TABLE Pan ADD COLUMN size int"], ["DROP TABLE Pot"]] as const,
      resyncTables: ["Pan"],
    },
  };
  await makeOldDatabase();
  await expect(applyMigrations(connection, steps)).rejects.toThrow("no such table: Pot");
  expect(await connection.runQuery("SELECT name FROM pragma_table_info('Pan')")).toEqual([{ name: "id" }]);
  await connection.runQuery("CREATE TABLE Pot (id text)");
  expect(await applyMigrations(connection, steps)).toMatchObject({
    resyncTables: ["Pan"],
    resyncMigrations: ["migration1000000000002", "migration1000000000001"],
  });
});

test("takes over a database from before resync times were recorded", async () => {
  await connection.executeSql([
    ["CREATE TABLE Migration (id TEXT PRIMARY KEY, name TEXT, applyTime INTEGER)"],
    ["INSERT INTO Migration VALUES ('1', ?, 0), ('2', 'migration1000000000009', 0)", [FIRST_MIGRATION]],
  ]);
  expect(await applyMigrations(connection, {})).toEqual({
    resyncTables: [],
    resyncMigrations: [],
    unknownMigrations: ["migration1000000000009"],
    replacesDamaged: false,
  });
});
