import type { PlainValue, SqlStatement, SqlValue } from "../platform/sqlite";

/** For names from declarations. Some of them are words of SQL ("Group", "primary"). */
export const quoteName = (name: string): string => `"${name.replaceAll('"', '""')}"`;
export const quoteNames = (names: readonly string[]): string => names.map(quoteName).join(", ");
export const quoteText = (value: string): string => `'${value.replaceAll("'", "''")}'`;

/** Rows by their key, as one bound text however many there are. The engine still uses the key's index. */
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
/** Every entry must hold. */
type Conditions<Row> = {
  readonly [K in keyof Row]?: Row[K] extends PlainValue ? Condition<Row[K]> : never;
};
/** Of several maps any may hold. */
export type Where<Row> = Conditions<Row> | readonly Conditions<Row>[];

function conditionSql(name: string, condition: Condition | undefined): { sql: string; params: SqlValue[] } {
  // An id that went missing on its way must not widen the match to every row.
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

/** What a failed batch may say in a log: its texts, and of each value only the kind. Values are PINs and names. */
export const describeBatch = (batch: readonly SqlStatement[]): string =>
  JSON.stringify(
    batch.map(([sql, params = []]) => [
      sql,
      params.map((value) => (value === null ? "null" : value instanceof Uint8Array ? "bytes" : typeof value)),
    ]),
  );
