import type { ManyRows, SqlRow } from "../platform/sqlite";
import type { BatchRunner } from "./batches";
import { type Column, type Entity, findEntity } from "./entities";
import { type ServerRows, valueIn, valueWithout } from "./serverRows";
import { quoteName, quoteText } from "./sql";

// A column that a migration adds is empty in all rows until their table has been downloaded again, though the server may
// have had values for it for long. Nobody here has seen those, so an empty value is no change of anybody: uploads leave it
// out, and the download fills it, also in rows that wait to be sent.

export interface NewColumns {
  of(entity: Entity): readonly Column[];
  /** The row without such columns where they are empty. */
  known(entity: Entity, row: SqlRow): SqlRow;
}

/** Finds the columns whose values are still to come. */
export async function readNewColumns(connection: BatchRunner): Promise<NewColumns> {
  const pending = await connection.runQuery<{ name: string }>(
    "SELECT name FROM Migration WHERE syncTime IS NULL",
  );
  // Seldom needed, and not small.
  const { migrations = {} } = pending.length === 0 ? {} : await import("./migrations");
  const added = pending.flatMap(({ name }) => migrations[name]?.added ?? []);
  const of = (entity: Entity) =>
    added.length === 0
      ? []
      : entity.columns.filter((column) =>
          added.some(({ table, column: name }) => findEntity(table) === entity && name === column.name),
        );
  return {
    of,
    known: (entity, row) => {
      const empty = of(entity).filter((column) => row[column.name] === valueWithout(column));
      return empty.length === 0
        ? row
        : Object.fromEntries(
            Object.entries(row).filter(([name]) => empty.every((column) => column.name !== name)),
          );
    },
  };
}

/** What a download brings for new columns of rows that wait to be sent. It leaves such rows alone otherwise. */
export const fillWaiting = (
  { entity, keys, rows }: Pick<ServerRows, "entity" | "keys" | "rows">,
  newColumns: NewColumns,
): readonly ManyRows[] =>
  newColumns
    .of(entity)
    .filter(({ name }) => keys.includes(name))
    .map((column) => {
      const { primaryKeys, tableName } = entity;
      const places = primaryKeys.map((key) => keys.indexOf(key));
      const values = rows.map((row) => [
        ...places.map((at) => row[at]),
        valueIn(row, keys.indexOf(column.name), column),
      ]);
      const [table, value] = [quoteName(tableName), quoteName(column.name)];
      const names = primaryKeys.map(quoteName);
      const sent = [...names, value].map((name, at) => `value ->> ${at} AS ${name}`).join(", ");
      const isSame = names.map((name) => `${table}.${name} = sent.${name}`).join(" AND ");
      const itemId = names.map((name) => `sent.${name}`).join(" || ':' || ");
      const sql = `UPDATE ${table} SET ${value} = sent.${value} FROM (SELECT ${sent} FROM json_each(?)) AS sent
        WHERE ${isSame} AND ${table}.${value} IS ?
          AND EXISTS (SELECT 1 FROM DirtyEvent WHERE tableName = ${quoteText(tableName)} AND itemId = ${itemId})`;
      return { sql, rows: [[JSON.stringify(values), valueWithout(column)]] };
    });
