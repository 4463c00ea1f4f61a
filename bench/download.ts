/*
 * Measures how rows from the server are committed to the local tables, in three situations: into
 * empty tables, over identical rows, and as changes to a large table. The product side goes
 * through `commitRemoteTableUpdates` by way of `receive`. The baseline is a plain insert of the
 * same rows in the first case, and the same commit under easier or different conditions in the
 * others. Tables are emptied and changes made in `before`, apart from the commit in `run`, and
 * `result` reads back what was stored.
 */
import type { Connection, SqlRow } from "../app/database";
import { entities, type EntityName } from "../app/database/entities";
import { quoteName, quoteNames } from "../app/database/sql";
import { commitRemoteTableUpdates } from "../app/sync/engine/commit";
import { type Location, openLocation } from "./location";
import type { Comparison } from "./measure";
import { openPlainDatabase } from "./plainDatabase";
import { makeRows, type TableRows } from "./rows";

/**
 * Together 30,000 rows, written in this order of tables.
 */
const DOWNLOAD: Readonly<Partial<Record<EntityName, number>>> = {
  ItemTemplate: 3000,
  ListInstance: 2000,
  ItemResult: 20_000,
  Note: 5000,
};

const empty = (connection: Connection, tables: readonly TableRows[]) =>
  connection.executeSql(tables.map(({ table }) => [`DELETE FROM ${quoteName(table)}`]));

/**
 * Commits one table after another, each awaited before the next begins.
 */
const receive = async (connection: Connection, tables: readonly TableRows[], syncedTime: number) => {
  for (const rows of tables) await commitRemoteTableUpdates(connection, rows, syncedTime);
};

/** Counts a table's rows and adds up the lengths of the values in each column, to compare two databases quickly. */
const measureContent = ({ table, keys }: TableRows) =>
  `SELECT count(*) AS rows, ${keys.map((key) => `total(length(${quoteName(key)})) AS ${quoteName(key)}`).join(", ")} FROM ${quoteName(table)}`;

/**
 * Keeps only the values, the count first and then a total for each key: two rows with "ab" and
 * "abcd" give 2 and 6. `syncedTime` is not among the keys, so it does not count.
 */
const contentOf = async (connection: Connection, tables: readonly TableRows[]) =>
  (await connection.executeSql(tables.map((rows) => [measureContent(rows)]))).map((row: SqlRow) =>
    Object.values(row),
  );

async function prepareDownload() {
  const tables = Object.entries(DOWNLOAD).map(([name, count]) =>
    makeRows(entities[name as EntityName], count),
  );
  const [{ connection, close }, plain] = await Promise.all([openLocation("a"), openPlainDatabase()]);
  const names = tables.map(({ table }) => table);
  // Takes the indexes and triggers along with the tables, so the plain database has the same
  // upkeep for each insert. Indexes without SQL are left out, as SQLite makes those itself.
  const schema = await connection.runQuery(
    "SELECT sql FROM sqlite_master WHERE sql IS NOT NULL AND tbl_name IN (SELECT value FROM json_each(?))",
    [JSON.stringify(names)],
  );
  await plain.execute(schema.map(({ sql }) => sql).join(";"));
  // The rows are handed over ahead of the runs. The last placeholder takes `syncedTime`: three
  // keys give "?, ?, ?, ?".
  await plain.hold(
    tables.map(({ table, keys, rows }) => ({
      sql: `INSERT INTO ${quoteName(table)} (${quoteNames([...keys, "syncedTime"])}) VALUES (${"?, ".repeat(keys.length)}?)`,
      rows: rows.map((row) => [...row, 1]),
    })),
  );
  return {
    product: {
      before: () => empty(connection, tables),
      run: () => receive(connection, tables, 1),
      result: () => contentOf(connection, tables),
    },
    baseline: {
      before: () => plain.execute(names.map((name) => `DELETE FROM ${quoteName(name)}`).join(";")),
      run: () => plain.writeHeld(),
      result: async () => (await Promise.all(tables.map((rows) => plain.query(measureContent(rows))))).flat(),
    },
    close: () => Promise.all([close(), plain.close()]),
  };
}

async function prepareUnchanged() {
  const tables = [makeRows(entities.ItemResult, 20_000)];
  const [known, unknown] = [await openLocation("a"), await openLocation("b")];
  // The known location gets its rows before the first run, so each run there meets rows that it
  // already has.
  await receive(known.connection, tables, 1);
  let syncedTime = 1;
  return {
    product: {
      // Each run passes a later time with the same content, starting with 2. The baseline uses the
      // current value without raising it.
      run: () => receive(known.connection, tables, ++syncedTime),
      result: () => contentOf(known.connection, tables),
    },
    baseline: {
      // Emptied each time, so that here all 20,000 rows are new.
      before: () => empty(unknown.connection, tables),
      run: () => receive(unknown.connection, tables, syncedTime),
      result: () => contentOf(unknown.connection, tables),
    },
    close: () => Promise.all([known.close(), unknown.close()]),
  };
}

async function prepareLarge() {
  const all = makeRows(entities.ItemResult, 200_000);
  const at = all.keys.indexOf("resultText");
  // Only the latest rows change, as people work with those.
  const recent = all.rows.slice(-20_000);
  // Takes every second one of the 20,000 recent rows, which makes 10,000. The round is part of the
  // text, so no row equals what the round before left.
  const changesOf = (round: number) => ({
    ...all,
    rows: recent.filter((_, place) => place % 2 === 0).map((row) => row.with(at, `Changed ${round}`)),
  });
  const wayOf = async ({ connection }: Location, rows: TableRows["rows"]) => {
    // Fills the table at time 1. The rounds measured later start at 2 and so are newer.
    await receive(connection, [{ ...all, rows }], 1);
    let round = 1;
    let changes = changesOf(round);
    return {
      // Makes the next round's rows here, so that copying them is not part of the run.
      before: async () => (changes = changesOf(++round)),
      run: () => receive(connection, [changes], round),
      // The same rows change in each round, so the count does not grow with the rounds.
      result: () =>
        connection.runQuery("SELECT count(*) AS changed FROM ItemResult WHERE resultText LIKE 'Changed %'"),
    };
  };
  // Both get the same changes. Only the number of rows around them differs, 200,000 against
  // 20,000.
  const [large, small] = [await openLocation("a"), await openLocation("b")];
  return {
    product: await wayOf(large, all.rows),
    baseline: await wayOf(small, recent),
    close: () => Promise.all([large.close(), small.close()]),
  };
}

export const download: readonly Comparison[] = [
  { path: "apply a download", goal: { Node: 1.3, Chromium: 0.6 }, prepare: prepareDownload },
  { path: "changed rows again, unchanged", goal: { Node: 0.6, Chromium: 0.6 }, prepare: prepareUnchanged },
  {
    path: "10,000 changes in a table ten times as large",
    goal: { Node: 1.3, Chromium: 1.3 },
    prepare: prepareLarge,
  },
];
