import type { ManyRows, PlainValue } from "../platform/sqlite";
import type { Connection } from "./Connection";
import type { Column, Entity } from "./entities";
import { UPLOAD_ORDER } from "./entities/uploadOrder";
import { quoteName, quoteNames, quoteText } from "./sql";

export interface ServerRows {
  readonly entity: Entity;
  /** The names of each row's values, as the server sent them. */
  readonly keys: readonly string[];
  readonly rows: readonly (readonly PlainValue[])[];
  /** Server time of the download, in unix seconds. */
  readonly syncedTime: number;
  /** The rows may have been overtaken by others on their way: one that has a later time already stays as it is. */
  readonly unlessNewer?: boolean;
}

/** A mark of any other table would hold back the server's rows for ever, since nothing clears it. */
const uploaded = new Set(UPLOAD_ORDER);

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
  return connection.writeRows([...tables.map(toStatement), ...more], "NORMAL");
}

/** What a new row holds in a column that the server left out, or left empty where it may not be. */
export function valueWithout({ defaultValue, nullable, type }: Column): PlainValue {
  if (defaultValue != null) return typeof defaultValue === "function" ? defaultValue() : defaultValue;
  return nullable ? null : type === "text" ? "" : 0;
}

function toStatement({ entity, keys, rows, syncedTime, unlessNewer }: ServerRows): ManyRows {
  const { columns, primaryKeys, tableName } = entity;
  const sent = columns.filter(
    ({ name, syncDown }) => syncDown && name !== "syncedTime" && keys.includes(name),
  );
  const missingKey = primaryKeys.find((key) => !sent.some(({ name }) => name === key));
  if (missingKey !== undefined) throw new Error(`Rows of ${tableName} came without their key ${missingKey}`);
  const left = columns.filter((column) => column.name !== "syncedTime" && !sent.includes(column));
  const filled = left.filter(({ defaultValue, nullable }) => defaultValue != null || !nullable);

  const places = sent.map((column) => ({ at: keys.indexOf(column.name), column }));
  const toValues = (row: readonly PlainValue[]): PlainValue[] => {
    const values: PlainValue[] = [syncedTime];
    for (const { at, column } of places)
      values.push(row[at] ?? (column.nullable ? null : valueWithout(column)));
    for (const column of filled) values.push(valueWithout(column));
    return values;
  };

  const names = ["syncedTime", ...[...sent, ...filled].map(({ name }) => name)];
  const changed = sent.map(({ name }) => name).filter((name) => !primaryKeys.includes(name));
  const changes = ["syncedTime", ...changed].map(
    (name) => `${quoteName(name)} = excluded.${quoteName(name)}`,
  );
  const stored = (name: string) => `${quoteName(tableName)}.${quoteName(name)}`;
  // Writing costs most. A row that stays as it is keeps its time: that still names a version with the same values.
  const differs = [
    `${stored("syncedTime")} IS NULL`,
    ...changed.map((name) => `${stored(name)} IS NOT excluded.${quoteName(name)}`),
  ];
  const itemId = primaryKeys.map((key) => `excluded.${quoteName(key)}`).join(" || ':' || ");
  const conditions = [
    `(${differs.join(" OR ")})`,
    ...(uploaded.has(tableName)
      ? [
          `NOT EXISTS (SELECT 1 FROM DirtyEvent WHERE tableName = ${quoteText(tableName)} AND itemId = ${itemId})`,
        ]
      : []),
    // A download left the time of unchanged rows alone, but it showed them as of its own.
    ...(unlessNewer
      ? [
          `max(coalesce(${stored("syncedTime")}, 0), coalesce((SELECT max(timestamp) FROM LastSyncedTimes), 0)) <= excluded.syncedTime`,
        ]
      : []),
  ];
  return {
    sql: `INSERT INTO ${quoteName(tableName)} (${quoteNames(names)}) VALUES (${names.map(() => "?").join(", ")})
      ON CONFLICT (${quoteNames(primaryKeys)}) DO UPDATE SET ${changes.join(", ")} WHERE ${conditions.join(" AND ")}`,
    rows: rows.map(toValues),
  };
}
