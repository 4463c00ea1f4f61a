import type { SqlRow, SqlStatement, SqlValue } from "../platform/sqlite";
import type { Batch } from "./batches";
import { markRows, unmarkRows } from "./dirtyMarks";
import type { Entity, RowOf } from "./entities/declare";
import { matchKeys, quoteName, quoteNames } from "./sql";

// Builds the statements that change rows of one table. The caller runs them, and decides what belongs into one
// transaction. In a table that is uploaded, each new or changed row gets a mark.

type Rows<E> = readonly Partial<RowOf<E>>[];

const changedColumns = ({ columns }: Entity, changes: object): readonly string[] =>
  columns
    .filter(({ name, isPrimary }) => !isPrimary && (changes as SqlRow)[name] !== undefined)
    .map(({ name }) => name);

const changeMarks = (entity: Entity, rows: readonly object[], change = markRows): Batch => {
  if (!entity.syncUp) return [];
  const itemIds = rows.map((row) => entity.getDirtyItemId(row as SqlRow));
  return [change(entity.tableName, itemIds)];
};

/** Inserts any number of rows, all bound as one text. */
function insert({ tableName, columns }: Entity, rows: readonly object[], onConflict = ""): SqlStatement {
  const names = columns.map(({ name }) => name);
  const values = names.map((_, at) => `value ->> ${at}`).join(", ");
  return [
    `INSERT INTO ${quoteName(tableName)} (${quoteNames(names)})
      SELECT ${values} FROM json_each(?) WHERE 1 ${onConflict}`,
    [JSON.stringify(rows.map((row) => names.map((name) => (row as SqlRow)[name])))],
  ];
}

/** Inserts rows. Missing columns get their declared default. */
export function insertRows<E extends Entity>(entity: E, values: Rows<E>): Batch {
  const rows = values.map((row) => entity.create(row));
  return rows.length === 0 ? [] : [insert(entity, rows), ...changeMarks(entity, rows)];
}

/**
 * Inserts rows whose ids follow from something, so that another device may have made them, too. Those that are here
 * already keep what they hold, and are only taken up again.
 */
export function takeUpRows<E extends Entity>(entity: E, values: Rows<E>): Batch {
  const rows = values.map((row) => entity.create(row));
  if (rows.length === 0) return [];
  const takeUp = `ON CONFLICT (${quoteNames(entity.primaryKeys)}) DO UPDATE SET active = 1`;
  return [insert(entity, rows, takeUp), ...changeMarks(entity, rows)];
}

/**
 * Changes all rows with these keys in the same way. Columns without a value stay as they are. `condition` is checked
 * when the rows are written, since the server may have changed them after they were read.
 */
export function updateRows<E extends Entity>(
  entity: E,
  keys: Rows<E>,
  changes: Partial<RowOf<E>>,
  condition = "1",
): Batch {
  const names = changedColumns(entity, changes);
  if (names.length === 0 || keys.length === 0) return [];
  const match = matchKeys(entity.primaryKeys, keys as readonly SqlRow[]);
  const set = names.map((name) => `${quoteName(name)} = ?`).join(", ");
  const values = names.map((name): SqlValue => (changes as SqlRow)[name] ?? null);
  return [
    [
      `UPDATE ${quoteName(entity.tableName)} SET ${set} WHERE ${match.sql} AND (${condition})`,
      [...values, ...match.params],
    ],
    ...changeMarks(entity, keys),
  ];
}

/** Changes the row with this key. */
export const updateRow = <E extends Entity>(entity: E, row: Partial<RowOf<E>>): Batch =>
  updateRows(entity, [row], row);

/** Inserts the row, or changes the given columns of the row with its key. Leaves no mark. */
export function upsertRow<E extends Entity>(entity: E, row: Partial<RowOf<E>>): Batch {
  const changes = changedColumns(entity, row).map(
    (name) => `${quoteName(name)} = excluded.${quoteName(name)}`,
  );
  const action = changes.length === 0 ? "NOTHING" : `UPDATE SET ${changes.join(", ")}`;
  return [
    insert(entity, [entity.create(row)], `ON CONFLICT (${quoteNames(entity.primaryKeys)}) DO ${action}`),
  ];
}

/** Deletes rows together with their marks: there is nothing left to send. */
export function deleteRows<E extends Entity>(entity: E, keys: Rows<E>): Batch {
  const match = matchKeys(entity.primaryKeys, keys as readonly SqlRow[]);
  return [
    [`DELETE FROM ${quoteName(entity.tableName)} WHERE ${match.sql}`, match.params],
    ...changeMarks(entity, keys, unmarkRows),
  ];
}
