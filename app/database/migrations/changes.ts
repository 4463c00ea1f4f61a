/*
 * Builds the steps of migrations as plain records that fill in defaults, and `changeSql` later
 * turns each record into one SQL statement.
 */
import { quoteName } from "../sql";
import { createIndexSql } from "../tableSql";

/**
 * One step of a migration. It is data and not SQL, since the first migration looks through the others to find out what
 * they will add.
 */
export type Change =
  | { readonly kind: "add"; readonly table: string; readonly column: string; readonly definition: string }
  | {
      readonly kind: "create";
      readonly table: string;
      readonly definitions: readonly string[];
      readonly ifMissing: boolean;
    }
  | { readonly kind: "drop"; readonly table: string; readonly ifExists: boolean }
  | {
      readonly kind: "index";
      readonly table: string;
      readonly name: string;
      readonly columns: readonly string[];
      readonly unique: boolean;
    }
  | { readonly kind: "dropIndex"; readonly table: string; readonly name: string };

export interface ListedMigration {
  /**
   * Order counts: a table is dropped before it is created anew, and `createBaseTables` judges a
   * table by its first change here.
   */
  readonly changes: readonly Change[];
  /** Tables whose rows the server must send again. */
  readonly resyncTables: readonly string[];
}

/**
 * `createBaseTables` leaves out a column named here, so on a new database this step doesn't meet
 * it already there. SQLite takes `NOT NULL` here only with a default other than null.
 */
export const add = (table: string, column: string, definition: string): Change => ({
  kind: "add",
  table,
  column,
  definition,
});

export const create = (
  table: string,
  definitions: readonly string[],
  { ifMissing = false }: { ifMissing?: boolean } = {},
): Change => ({ kind: "create", table, definitions, ifMissing });

/**
 * Without `ifExists` the table must be there. So `createBaseTables` still makes a declared table
 * whose first change is a plain drop, as with `FeatureToggle`, but skips one that starts with
 * `ifExists`.
 */
export const drop = (table: string, { ifExists = false }: { ifExists?: boolean } = {}): Change => ({
  kind: "drop",
  table,
  ifExists,
});

export const index = (
  table: string,
  name: string,
  columns: readonly string[],
  { unique = false }: { unique?: boolean } = {},
): Change => ({ kind: "index", table, name, columns, unique });

export const dropIndex = (table: string, name: string): Change => ({ kind: "dropIndex", table, name });

export function changeSql(change: Change): string {
  const table = quoteName(change.table);
  switch (change.kind) {
    case "add":
      return `ALTER TABLE ${table} ADD COLUMN ${quoteName(change.column)} ${change.definition}`;
    case "create":
      // `ifMissing` leaves an existing table as it is, even if its columns differ from these
      // definitions.
      return `CREATE TABLE ${change.ifMissing ? "IF NOT EXISTS " : ""}${table} (${change.definitions.join(", ")})`;
    case "drop":
      return `DROP TABLE ${change.ifExists ? "IF EXISTS " : ""}${table}`;
    case "index":
      return createIndexSql(change.table, change, change.unique);
    case "dropIndex":
      // SQLite finds an index by its name alone, so `table` isn't needed here.
      return `DROP INDEX IF EXISTS ${quoteName(change.name)}`;
  }
}
