/*
 * Checks that the migrations lead every kind of database, whether new, in use or old, to the
 * tables that the entities declare. Each test works on a database file of its own, opened before
 * it and removed after it, and brings it to a starting state before migrating. The result is read
 * back from SQLite's own schema and compared with a second database built straight from the
 * declarations. Other tests guard what has to stay fixed, and follow which tables are asked for
 * again until a sync time is recorded.
 */
import { createHash } from "node:crypto";
import { afterEach, beforeEach, expect, test } from "vitest";
import { createFirstTables, findResyncTables, FIRST_MIGRATION, isFirst, migrations } from ".";
import { sqlite } from "../../platform/sqlite";
import { Connection } from "../Connection";
import { entities } from "../entities";
import type { Entity } from "../entities/declare";
import { createIndexSql, createTableSql } from "../tableSql";
import { applyMigrations } from "./applyMigrations";
import { add, create, index } from "./changes";
import { firstMigrations } from "./first";
import { LATEST_MIGRATION, MIGRATIONS } from "./latest";
import { migrateUp } from "./migrateUp";

const ADVICE = "A change to the declarations needs a migration in app/database/migrations/later.ts";
/** Columns that the company's own server got since the first migrations, such as "Supplier.phone". */
const NEW_AT_SERVER: readonly string[] = [];
const FILE = `${"a".repeat(32)}.db`;
const DECLARED = `${"b".repeat(32)}.db`;
let connection: Connection;

beforeEach(async () => {
  connection = await Connection.open(FILE);
});
afterEach(async () => {
  await connection.close();
  await sqlite.remove(FILE);
});

/**
 * `readTables` leaves out `Migration` as well, so neither side of a comparison has it.
 */
const tablesInFile = Object.values<Entity>(entities).filter(
  ({ options, tableName }) => !options.temporary && tableName !== "Migration",
);

/** A database of an older version, with none of the known migrations applied. */
const makeOldDatabase = () =>
  connection.executeSql([
    ["CREATE TABLE Migration (id TEXT PRIMARY KEY, name TEXT, applyTime INTEGER, syncTime INTEGER)"],
    ["INSERT INTO Migration VALUES ('1', 'migration1000000000000', 0, 1)"],
  ]);

/** The tables and indexes of a database file, by name. */
async function readTables(from: Connection): Promise<Readonly<Record<string, unknown>>> {
  // Gives one row for each column and one for each index. `concat_ws` skips NULL, so a property
  // that a column lacks leaves no trace: "id TEXT PRIMARY KEY" becomes "TEXT key 1", and an index
  // on two columns "index of ListInstance listId,completionTime". Indexes that SQLite makes for
  // primary keys are left out, as the key positions already tell of them.
  const rows = await from.runQuery(`
    WITH tables AS (SELECT name, sql FROM sqlite_schema WHERE type = 'table' AND name NOT IN ('Migration', 'sqlite_sequence'))
    SELECT t.name || '.' || c.name AS name, concat_ws(' ', c.type, iif(c."notnull", 'NOT NULL', NULL),
      'DEFAULT ' || c.dflt_value, 'key ' || nullif(c.pk, 0), iif(c.pk AND t.sql LIKE '%AUTOINCREMENT%', 'numbered', NULL)) AS text
    FROM tables t, pragma_table_info(t.name) c
    UNION ALL
    SELECT i.name, concat_ws(' ', iif(i."unique", 'unique', NULL), 'index of', t.name, group_concat(c.name))
    FROM tables t, pragma_index_list(t.name) i, pragma_index_info(i.name) c WHERE i.origin <> 'pk' GROUP BY t.name, i.name`);
  // `toEqual` ignores the order of an object's keys, so a column that a migration has appended
  // matches one declared further up.
  return Object.fromEntries(rows.map(({ name, text }) => [name, text]));
}

async function readDeclaredTables(): Promise<Readonly<Record<string, unknown>>> {
  const declared = await Connection.open(DECLARED);
  try {
    for (const entity of tablesInFile) {
      const indexes = entity.indexes.map((index) => createIndexSql(entity.tableName, index));
      await declared.executeSql([createTableSql(entity), ...indexes].map((sql) => [sql]));
    }
    return await readTables(declared);
  } finally {
    await declared.close();
    await sqlite.remove(DECLARED);
  }
}

/** A database after the first migrations, with a row in each table, since changes can fail at rows. */
async function makeDatabaseInUse(): Promise<void> {
  const first = Object.entries(migrations).filter(([name]) => isFirst(name));
  await applyMigrations(connection, Object.fromEntries(first));
  // Yields a '1' for each column, so a table of three columns gets "1,1,1", ready to stand between
  // the brackets of VALUES.
  const tables = await connection.runQuery(
    "SELECT t.name, group_concat('1') AS ones FROM sqlite_schema t, pragma_table_info(t.name) WHERE t.type = 'table' GROUP BY 1",
  );
  // `Migration` already has rows of its own, which record what has been applied. Another one would
  // distort that record.
  await connection.executeSql(
    tables
      .filter(({ name }) => name !== "Migration")
      .map(({ name, ones }) => [`INSERT INTO "${name}" VALUES (${ones})`]),
  );
}

const DEVICES = [
  ["a new database", async () => {}],
  ["one in use", makeDatabaseInUse],
] as const;

test.each(DEVICES)("gives %s the declared tables, and no others", async (_, prepare) => {
  await prepare();
  await migrateUp(connection);
  const [migrated, declared] = [await readTables(connection), await readDeclaredTables()];
  expect(migrated, ADVICE).toEqual(declared);
});

test("the first migrations stay as devices in use have them", () => {
  // Covers both ways to the first tables: the single step for new databases and the separate
  // changes. Since it hashes JSON text, even a different order of the entries changes the digest.
  const content = createHash("sha256").update(JSON.stringify([createFirstTables(), firstMigrations]));
  expect(content.digest("hex"), "They don't run a second time: a change belongs in later.ts").toBe(
    "4195ea5579000dd4cb03c3d0e8a1a3e7d5dc77a64b24e7fc59a83a1b261d9c14",
  );
});

test("only columns go up that the company's own server has, as it refuses whole requests for any other", async () => {
  await connection.executeSql(createFirstTables());
  const known = [...Object.keys(await readTables(connection)), ...NEW_AT_SERVER];
  // A column counts only if both its table and the column itself go up.
  const goingUp = tablesInFile
    .filter(({ syncUp }) => syncUp)
    .flatMap(({ tableName, columns }) =>
      columns.filter(({ syncUp }) => syncUp).map(({ name }) => `${tableName}.${name}`),
    );
  expect(
    goingUp.filter((column) => !known.includes(column)),
    "Once that server has them, name them in NEW_AT_SERVER. Those that only come down need `syncUp: false`",
  ).toEqual([]);
});

test.each(DEVICES)("later migrations change %s", async (_, prepare) => {
  await prepare();
  const later = { up: () => [["ALTER TABLE Printer ADD COLUMN colours int"]] as const, resyncTables: [] };
  // The name sorts after all the listed ones, so this step comes last.
  await applyMigrations(connection, { ...migrations, migration9000000000000: later });
  expect(await readTables(connection)).toHaveProperty(["Printer.colours"]);
});

test("what later migrations add comes down for rows that the server has had for long", () => {
  const changes = [
    create("Unit", []),
    create("DirtyEvent", []),
    add("Printer", "name", "TEXT"),
    add("Printer", "speed", "INT"),
    index("Note", "Note_body", ["body"]),
  ];
  // `DirtyEvent` is missing because it isn't downloaded, and `Note` because an index brings no new
  // values. `Printer` is named once, however many of its columns are added.
  expect(findResyncTables(changes)).toEqual(["Unit", "Printer"]);
});

test("gives an old database the declared tables step by step", async () => {
  await makeOldDatabase();
  await migrateUp(connection);
  for (const entity of tablesInFile) {
    const info = await connection.runQuery("SELECT * FROM pragma_table_info(?)", [entity.tableName]);
    const found = info.map(({ name, type, notnull, dflt_value, pk }) => ({
      name,
      // Only texts are told apart: both kinds of number columns store whole and other numbers as they come.
      isText: String(type).toLowerCase() === "text",
      key: pk,
      notNull: pk ? undefined : notnull,
      default: dflt_value === "NULL" ? null : dflt_value,
    }));
    const declared = entity.columns.map(({ name, type, nullable, defaultValue }) => {
      // SQLite counts key positions from 1 and gives 0 to other columns. `indexOf` returns -1 for
      // those, which becomes 0 as well.
      const key = entity.primaryKeys.indexOf(name) + 1;
      // SQLite reports a default as SQL text, so a declared string needs its quotes and a number
      // becomes a string.
      const text = typeof defaultValue === "string" ? `'${defaultValue}'` : String(defaultValue);
      // Some old migrations have added a column without its default, which repositories add to new rows.
      const missing = found.find((column) => column.name === name)?.default === null;
      return {
        name,
        isText: type === "text",
        key,
        notNull: key ? undefined : Number(!nullable),
        default: missing || defaultValue == null ? null : text,
      };
    });
    // Migrations append columns at the end, so the order in an old table can differ from the
    // declared one.
    const inOrder = (columns: typeof found) =>
      columns.toSorted((a, b) => (String(a.name) < String(b.name) ? -1 : 1));
    // A soft expectation lets the loop go on, so one run shows the differences of all tables.
    expect.soft(inOrder(found), `${entity.tableName}: ${ADVICE}`).toEqual(inOrder(declared));
  }
});

test("asks for every downloaded table once, until the download has recorded its time", async () => {
  const first = await migrateUp(connection);
  const names = Object.keys(migrations).sort();
  // `isUpToDate` compares a database with these two constants alone. If a migration were added
  // without changing them, databases at the previous state would pass as up to date and never get
  // it.
  expect([names.length, names.at(-1)], "latest.ts must know the last one").toEqual([
    MIGRATIONS,
    LATEST_MIGRATION,
  ]);
  expect(first).toEqual({
    resyncTables: tablesInFile.filter((entity) => entity.syncDown).map((entity) => entity.tableName),
    resyncMigrations: names,
    unknownMigrations: [],
    replacesDamaged: false,
    isNew: true,
  });
  // Without a sync time the smallest one counts as 0, so the shortcut in `migrateUp` isn't taken
  // and the same tables are asked for again.
  expect(await migrateUp(connection)).toEqual({ ...first, isNew: false });

  await connection.getRepository("Migration").setMigrationSyncTime(1_700_000_000, names);
  expect(await migrateUp(connection)).toEqual({
    resyncTables: [],
    resyncMigrations: [],
    unknownMigrations: [],
    replacesDamaged: false,
    isNew: false,
  });
});

test("a failed migration leaves nothing behind and runs again at the next start", async () => {
  const steps = {
    migration1000000000001: { up: () => [["CREATE TABLE Pan (id text)"]] as const, resyncTables: [] },
    migration1000000000002: {
      // The first statement succeeds and the second fails, which shows whether the new column is
      // undone along with it.
      up: () => [["ALTER TABLE Pan ADD COLUMN size int"], ["DROP TABLE Pot"]] as const,
      resyncTables: ["Pan"],
    },
  };
  await makeOldDatabase();
  await expect(applyMigrations(connection, steps)).rejects.toThrow("no such table: Pot");
  // `Pan` itself remains, since the migration before the failed one was complete.
  expect(await connection.runQuery("SELECT name FROM pragma_table_info('Pan')")).toEqual([{ name: "id" }]);
  await connection.runQuery("CREATE TABLE Pot (id text)");
  // The first step isn't applied again, but it is still listed because no download has recorded
  // its time.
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
  // Rows from before the `syncTime` column count as downloaded, so nothing is asked for. Only the
  // second name is reported as unknown, though the list passed here is empty.
  expect(await applyMigrations(connection, {})).toEqual({
    resyncTables: [],
    resyncMigrations: [],
    unknownMigrations: ["migration1000000000009"],
    replacesDamaged: false,
    isNew: false,
  });
});
