import type { LocationDatabase } from "../data/locationDatabase";
import { type Row, tableOf } from "../data/tables";

/** Leaves out rows that the table has already. */
export const withoutWritten = <T extends { readonly id: string }>(
  database: LocationDatabase,
  table: string,
  wanted: readonly T[],
): readonly T[] =>
  wanted.filter(({ id }) => database.query(`SELECT id FROM ${table} WHERE id = ?`, id).length === 0);

/** Adds rows that are new to every device. */
export function createWriter(database: LocationDatabase) {
  const time = database.clock.change();
  return <E extends { readonly tableName: string; create(values: never): object }>(
    entity: E,
    values: Parameters<E["create"]>[0],
  ): void => {
    database.insert(tableOf(entity), values as Row, time);
  };
}
export type Writer = ReturnType<typeof createWriter>;

/** Adds a row, or changes the one that is there when it says something else. */
export function renew(
  database: LocationDatabase,
  entity: { readonly tableName: string },
  row: Row & { readonly id: string },
  now: number,
): void {
  const table = tableOf(entity);
  const current = database.find(table, { id: row.id });
  if (current && Object.entries(row).every(([column, value]) => current[column] === value)) return;
  const time = database.clock.change();
  if (current) database.update(table, current, { ...row, updateTime: now }, time);
  else database.insert(table, { active: 1, createTime: now, updateTime: now, ...row }, time);
}
