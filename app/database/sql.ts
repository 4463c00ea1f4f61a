import type { PlainValue, SqlStatement, SqlValue } from "../platform/sqlite";

/** Quotes a declared name, since some are words of SQL ("Group", "primary"). */
export const quoteName = (name: string): string => `"${name.replaceAll('"', '""')}"`;
export const quoteNames = (names: readonly string[]): string => names.map(quoteName).join(", ");
export const quoteText = (value: string): string => `'${value.replaceAll("'", "''")}'`;

/** SQL: the rows with these keys, bound as one text however many there are. SQLite still uses the key's index. */
export function matchKeys(
  primaryKeys: readonly string[],
  rows: readonly Readonly<Record<string, SqlValue>>[],
): { readonly sql: string; readonly params: readonly SqlValue[] } {
  const [first, ...more] = primaryKeys;
  if (first === undefined) throw new Error("A table without a key has no rows to name");
  for (const key of primaryKeys)
    if (rows.some((row) => row[key] === undefined))
      throw new Error(`A row without its key ${key} names nothing`);
  if (more.length === 0)
    return {
      sql: `${quoteName(first)} IN (SELECT value FROM json_each(?))`,
      params: [JSON.stringify(rows.map((row) => row[first]))],
    };
  const parts = primaryKeys.map((_, at) => `value ->> ${at}`).join(", ");
  return {
    sql: `(${quoteNames(primaryKeys)}) IN (SELECT ${parts} FROM json_each(?))`,
    params: [JSON.stringify(rows.map((row) => primaryKeys.map((key) => row[key])))],
  };
}

type Condition<T extends PlainValue = PlainValue> =
  | T
  | { readonly in: readonly T[] }
  | { readonly not: null };
/** All entries must hold. */
type Conditions<Row> = {
  readonly [K in keyof Row]?: Row[K] extends PlainValue ? Condition<Row[K]> : never;
};
/** Of several objects, one has to hold. */
export type Where<Row> = Conditions<Row> | readonly Conditions<Row>[];

function conditionSql(name: string, condition: Condition | undefined): { sql: string; params: SqlValue[] } {
  // A missing value must not select every row.
  if (condition === undefined) throw new Error(`No value to compare ${name} with`);
  const column = quoteName(name);
  if (condition === null) return { sql: `${column} IS NULL`, params: [] };
  if (typeof condition !== "object") return { sql: `${column} = ?`, params: [condition] };
  if ("not" in condition) return { sql: `${column} IS NOT NULL`, params: [] };
  return { sql: `${column} IN (SELECT value FROM json_each(?))`, params: [JSON.stringify(condition.in)] };
}

export function whereSql<Row>(where: Where<Row>): {
  readonly sql: string;
  readonly params: readonly SqlValue[];
} {
  const maps = (Array.isArray(where) ? where : [where]) as readonly Readonly<
    Record<string, Condition | undefined>
  >[];
  const params: SqlValue[] = [];
  const any = maps.map((map) => {
    const all = Object.entries(map).map(([name, condition]) => {
      const part = conditionSql(name, condition);
      params.push(...part.params);
      return part.sql;
    });
    return all.length === 0 ? "1" : all.join(" AND ");
  });
  return { sql: any.length === 0 ? "0" : any.map((part) => `(${part})`).join(" OR "), params };
}

/**
 * Describes a failed batch for the log. Values are left out apart from their type, since they can be PINs and names.
 */
export const describeBatch = (batch: readonly SqlStatement[]): string =>
  JSON.stringify(
    batch.map(([sql, params = []]) => [
      sql,
      params.map((value) => (value === null ? "null" : value instanceof Uint8Array ? "bytes" : typeof value)),
    ]),
  );
