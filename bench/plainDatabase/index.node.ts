export type { PlainDatabase } from "./types";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { DatabaseSync } from "node:sqlite";
import type { ManyRows, SqlValue } from "../../app/platform/sqlite";
import { openingSql } from "../../app/platform/sqlite/settings";
import { type PlainDatabase, ROWS_IN_A_TRANSACTION } from "./types";

export async function openPlainDatabase(): Promise<PlainDatabase> {
  const folder = mkdtempSync(join(tmpdir(), "kevra-bench-"));
  const engine = new DatabaseSync(join(folder, "plain.db"), { enableForeignKeyConstraints: false });
  engine.exec(`${openingSql(true)}; PRAGMA synchronous = NORMAL`);
  let held: readonly ManyRows[] = [];
  return {
    execute: async (sql) => engine.exec(sql),
    async query(sql) {
      const statement = engine.prepare(sql);
      statement.setReturnArrays(true);
      return statement.all() as unknown as SqlValue[][];
    },
    hold: async (batches) => (held = batches),
    async writeHeld() {
      for (const { sql, rows } of held) {
        const statement = engine.prepare(sql);
        for (let from = 0; from < rows.length; from += ROWS_IN_A_TRANSACTION) {
          engine.exec("BEGIN");
          for (const row of rows.slice(from, from + ROWS_IN_A_TRANSACTION)) statement.run(...row);
          engine.exec("COMMIT");
        }
      }
    },
    async close() {
      engine.close();
      rmSync(folder, { recursive: true });
    },
  };
}
