import type { ManyRows, PlainValue } from "../platform/sqlite";
import type { Connection } from "./Connection";
import type { Column, Entity } from "./entities";
import { matchKeys, quoteName, quoteNames, quoteText } from "./sql";

export interface ServerRows {
  readonly entity: Entity;
  /** The names of each row's values, as the server sent them. */
  readonly keys: readonly string[];
  readonly rows: readonly (readonly PlainValue[])[];
  /** Server time of the download, in unix seconds. */
  readonly syncedTime: number;
  /** The server may have sent newer rows since, so one with a later time stays as it is. */
  readonly unlessNewer?: boolean;
}

/** How many rows are looked at before many are written, to find out whether they are new or changed. */
const SAMPLE = 16;
const MANY_ROWS = 1000;

/**
 * Writes rows that the server sent, all of them in one transaction. A row with a mark holds something that the
 * server does not know yet and stays as it is. Columns that were not sent keep their value; a new row gets the
 * declared defaults for them. `more` is written along with them. Gives how many rows were written.
 */
export async function writeServerRows(
  connection: Connection,
  tables: readonly ServerRows[],
  more: readonly ManyRows[] = [],
): Promise<number> {
  const batches: ManyRows[] = [];
  for (const table of tables) {
    const indexed = (await changesKnownRows(connection, table)) ? findIndexed(table) : [];
    if (indexed.length > 0) batches.push(moveInIndexes(table, indexed));
    batches.push(upsert(table, indexed));
  }
  return connection.writeRows([...batches, ...more], "NORMAL");
}

/** The value of a new row in a column that the server left out, or left empty where that isn't allowed. */
export function valueWithout({ defaultValue, nullable, type }: Column): PlainValue {
  if (defaultValue != null) return typeof defaultValue === "function" ? defaultValue() : defaultValue;
  return nullable ? null : type === "text" ? "" : 0;
}

/** The value for a column from a sent row. */
export const valueIn = (row: readonly PlainValue[], place: number, column: Column): PlainValue =>
  row[place] ?? (column.nullable ? null : valueWithout(column));

/** The columns that the server sent and that the device takes from it. */
function findSent({ entity, keys }: ServerRows): readonly Column[] {
  const sent = entity.columns.filter(
    ({ name, syncDown }) => syncDown && name !== "syncedTime" && keys.includes(name),
  );
  const missingKey = entity.primaryKeys.find((key) => !sent.some(({ name }) => name === key));
  if (missingKey !== undefined)
    throw new Error(`Rows of ${entity.tableName} came without their key ${missingKey}`);
  return sent;
}

const findChangeable = (table: ServerRows): readonly string[] =>
  findSent(table)
    .map(({ name }) => name)
    .filter((name) => !table.entity.primaryKeys.includes(name));

function findIndexed(table: ServerRows): readonly string[] {
  const indexed = new Set(table.entity.indexes.flatMap(({ columns }) => columns));
  return findChangeable(table).filter((name) => indexed.has(name));
}

/** Looks at a few rows only, since the answer decides how fast they are written and nothing else. */
async function changesKnownRows(connection: Connection, table: ServerRows): Promise<boolean> {
  const { entity, keys, rows } = table;
  if (rows.length < MANY_ROWS) return false;
  const changeable = findChangeable(table);
  const sample = Array.from({ length: SAMPLE }, (_, at) => {
    const row = rows[Math.floor((at * rows.length) / SAMPLE)] ?? [];
    return Object.fromEntries(keys.map((key, place) => [key, row[place] ?? null]));
  });
  const match = matchKeys(entity.primaryKeys, sample);
  const stored = await connection.runQuery(
    `SELECT * FROM ${quoteName(entity.tableName)} WHERE ${match.sql}`,
    match.params,
  );
  const known = new Map(stored.map((row) => [entity.getDirtyItemId(row), row]));
  return sample.some((row) => {
    const before = known.get(entity.getDirtyItemId(row));
    return before !== undefined && changeable.some((name) => before[name] !== row[name]);
  });
}

/** SQL: whether a sent row replaces the stored one. `sent` is the name of the sent row. */
function mayReplace({ entity, unlessNewer }: ServerRows, sent: string, columns: readonly string[]): string {
  const { primaryKeys, syncUp, tableName } = entity;
  const stored = (name: string) => `${quoteName(tableName)}.${quoteName(name)}`;
  // Writing costs most, so equal rows are left alone. They keep their time, which still names a version with the same
  // values.
  const differs = [
    `${stored("syncedTime")} IS NULL`,
    ...columns.map((name) => `${stored(name)} IS NOT ${sent}.${quoteName(name)}`),
  ];
  const itemId = primaryKeys.map((key) => `${sent}.${quoteName(key)}`).join(" || ':' || ");
  const conditions = [`(${differs.join(" OR ")})`];
  // Only for tables that are uploaded: in others nothing clears a mark, and it would keep out the server's rows for
  // ever.
  if (syncUp)
    conditions.push(
      `NOT EXISTS (SELECT 1 FROM DirtyEvent WHERE tableName = ${quoteText(tableName)} AND itemId = ${itemId})`,
    );
  // Rows that the last download left alone are as new as that download, though their own time is older.
  if (unlessNewer)
    conditions.push(
      `max(coalesce(${stored("syncedTime")}, 0), coalesce((SELECT max(timestamp) FROM LastSyncedTimes), 0)) <= ${sent}.syncedTime`,
    );
  return conditions.join(" AND ");
}

/**
 * Changes the indexed columns first, and only in rows where they differ. Any column named in an UPDATE makes SQLite
 * rewrite its index, even with the same value, which takes most of the time in a large table.
 */
function moveInIndexes(table: ServerRows, indexed: readonly string[]): ManyRows {
  const { entity, keys, rows, syncedTime } = table;
  const { primaryKeys, tableName } = entity;
  const names = [...primaryKeys, ...indexed];
  const columns = findSent(table).filter(({ name }) => names.includes(name));
  const places = columns.map((column) => ({ at: keys.indexOf(column.name), column }));
  const sent = columns.map(({ name }, at) => `value ->> ${at} AS ${quoteName(name)}`).join(", ");
  const changes = ["syncedTime", ...indexed].map((name) => `${quoteName(name)} = sent.${quoteName(name)}`);
  const isSame = primaryKeys.map(
    (key) => `${quoteName(tableName)}.${quoteName(key)} = sent.${quoteName(key)}`,
  );
  return {
    sql: `UPDATE ${quoteName(tableName)} SET ${changes.join(", ")}
      FROM (SELECT ? AS syncedTime, ${sent} FROM json_each(?)) AS sent
      WHERE ${isSame.join(" AND ")} AND ${mayReplace(table, "sent", indexed)}`,
    rows: [
      [
        syncedTime,
        JSON.stringify(rows.map((row) => places.map(({ at, column }) => valueIn(row, at, column)))),
      ],
    ],
  };
}

/** Adds new rows and changes known ones. `settled` are columns that are up to date in known rows. */
function upsert(table: ServerRows, settled: readonly string[]): ManyRows {
  const { entity, keys, rows, syncedTime } = table;
  const { columns, primaryKeys, tableName } = entity;
  const sent = findSent(table);
  const left = columns.filter((column) => column.name !== "syncedTime" && !sent.includes(column));
  const filled = left.filter(({ defaultValue, nullable }) => defaultValue != null || !nullable);

  // In the order in which the server sends them: its rows can then be used as they are, with the time added at the end.
  const places = sent
    .map((column) => ({ at: keys.indexOf(column.name), column }))
    .toSorted((one, other) => one.at - other.at);
  const neverEmpty = places.flatMap(({ column }, at) => (column.nullable ? [] : [{ at, column }]));
  const isKnown = places.length === keys.length;
  const toValues = (row: readonly PlainValue[]): PlainValue[] => {
    const given = isKnown && row.length === keys.length ? row : places.map(({ at }) => row[at] ?? null);
    const values = [...given, syncedTime, ...filled.map(valueWithout)];
    for (const { at, column } of neverEmpty) values[at] ??= valueWithout(column);
    return values;
  };

  const names = [...places.map(({ column }) => column.name), "syncedTime", ...filled.map(({ name }) => name)];
  const changed = findChangeable(table).filter((name) => !settled.includes(name));
  const changes = ["syncedTime", ...changed].map(
    (name) => `${quoteName(name)} = excluded.${quoteName(name)}`,
  );
  return {
    sql: `INSERT INTO ${quoteName(tableName)} (${quoteNames(names)}) VALUES (${names.map(() => "?").join(", ")})
      ON CONFLICT (${quoteNames(primaryKeys)}) DO UPDATE SET ${changes.join(", ")}
      WHERE ${mayReplace(table, "excluded", changed)}`,
    rows: rows.map(toValues),
  };
}
