import { createHash } from "node:crypto";
import type { LocationDatabase } from "../data/locationDatabase";
import { type Row, syncedTables } from "../data/tables";

/** The same names give the same id, so that what is written again is found again. */
export const idOf = (...names: readonly (string | number)[]): string =>
  createHash("sha256").update(names.join("\n")).digest("hex").slice(0, 32);

/** Those that the table does not have yet. */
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
    const table = syncedTables.get(entity.tableName);
    if (!table) throw new Error(`${entity.tableName} does not travel`);
    database.insert(table, values as Row, time);
  };
}
export type Writer = ReturnType<typeof createWriter>;
