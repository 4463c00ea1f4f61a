/*
 * Opens and migrates a database before each test, then closes and deletes it afterwards. The hooks
 * share one `connection` variable with the returned helpers, so these work only while a test runs.
 * Call it where hooks can be registered, not inside a test.
 */
import { afterEach, beforeEach } from "vitest";
import { Connection } from "../database/Connection";
import { entities, type Entity, type EntityName, type RowOf } from "../database/entities";
import { migrateUp } from "../database/migrations/migrateUp";
import { upsertRow } from "../database/rows";
import { sqlite } from "../platform/sqlite";

type Rows = { readonly [N in EntityName]?: readonly Partial<RowOf<(typeof entities)[N]>>[] };

/** Gives each test a new database with all tables. */
export function emptyDatabase() {
  const file = `${"f".repeat(32)}.db`;
  let connection: Connection;
  beforeEach(async () => {
    connection = await Connection.open(file);
    await migrateUp(connection);
  });
  afterEach(async () => {
    await connection.close();
    await sqlite.remove(file);
  });
  return {
    // A getter, since the variable is still unset when `emptyDatabase` returns and changes with
    // each test.
    get connection() {
      return connection;
    },
    /** Inserts rows, or changes those with the same key. */
    write: async (rows: Rows): Promise<void> => {
      const tables = Object.entries(rows) as [EntityName, readonly object[]][];
      const statements = tables.flatMap(([table, values]) =>
        values.flatMap((row) => upsertRow<Entity>(entities[table], row)),
      );
      await connection.executeSql(statements);
    },
    // Reading empties the table, so a second call gives only the marks made since the first.
    async marks(): Promise<string[]> {
      const rows = await connection.runQuery(
        "SELECT tableName || ' ' || itemId AS mark FROM DirtyEvent ORDER BY id",
      );
      await connection.runQuery("DELETE FROM DirtyEvent");
      return rows.map((row) => String(row.mark));
    },
  };
}
