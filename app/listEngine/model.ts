import { newId } from "../core/uuid";
import type { Batch, Entity, RowOf, SqlStatement, SqlValue } from "../database";
import { getDirtyRecordQuery, markRows, quoteName } from "../database";

/** A batch that creates a row carries the row's id, so that the next batch can refer to it. */
export type CreatingBatch = Batch & { readonly id: string };

export const creates = (id: string, statements: Batch): CreatingBatch =>
  Object.assign([...statements], { id });

const insertSql = ({ tableName, columns }: Entity): string => {
  const names = columns.map(({ name }) => quoteName(name)).join(", ");
  const values = columns.map((_, at) => `value ->> ${at}`).join(", ");
  return `INSERT INTO ${quoteName(tableName)} (${names}) SELECT ${values} FROM json_each(?)`;
};

/** Any number of new rows of one table, with their marks, in two statements. Columns left out get their declared default. */
export function insertRows<E extends Entity>(entity: E, values: readonly Partial<RowOf<E>>[]): Batch {
  if (values.length === 0) return [];
  const rows = values.map((row) => entity.create(row) as Readonly<Record<string, SqlValue>>);
  const json = JSON.stringify(rows.map((row) => entity.columns.map(({ name }) => row[name])));
  const marks = entity.syncUp
    ? [
        markRows(
          entity.tableName,
          rows.map((row) => entity.getDirtyItemId(row)),
        ),
      ]
    : [];
  return [[insertSql(entity), [json]], ...marks];
}

/**
 * Builds the statements that change one table. Nothing runs here: who calls decides what makes one transaction. Each
 * change brings the row's mark along.
 */
export const createModel = <E extends Entity>(entity: E) => {
  const table = entity.tableName;
  const [key = "id"] = entity.primaryKeys;
  type Changes = Partial<RowOf<E>>;

  const change = (changes: Changes, rows: string, param: string, mark: SqlStatement): Batch => {
    const values = changes as Readonly<Record<string, SqlValue | undefined>>;
    const names = entity.columns.map(({ name }) => name).filter((name) => values[name] !== undefined);
    if (names.length === 0) return [];
    const set = names.map((name) => `${quoteName(name)} = ?`).join(", ");
    const statement: SqlStatement = [
      `UPDATE ${quoteName(table)} SET ${set} WHERE ${quoteName(key)} ${rows}`,
      [...names.map((name) => values[name] ?? null), param],
    ];
    return entity.syncUp ? [statement, mark] : [statement];
  };
  return {
    create(values: Changes): CreatingBatch {
      const given = (values as Readonly<Record<string, SqlValue | undefined>>)[key];
      const id = given == null ? newId() : String(given);
      return creates(id, insertRows(entity, [{ ...values, [key]: id }]));
    },

    /** Columns whose value is undefined stay as they are. */
    update: ({ id, changes }: { readonly id: string; readonly changes: Changes }): Batch =>
      change(changes, "= ?", id, getDirtyRecordQuery(table, id)),

    /** The same change of any number of rows. */
    updateAll: ({ ids, changes }: { readonly ids: readonly string[]; readonly changes: Changes }): Batch =>
      ids.length === 0
        ? []
        : change(changes, "IN (SELECT value FROM json_each(?))", JSON.stringify(ids), markRows(table, ids)),
  };
};
