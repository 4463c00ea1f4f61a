export type { PlainDatabase, Step } from "./types";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { DatabaseSync, type StatementSync } from "node:sqlite";
import type { ManyRows, SqlValue } from "../../app/platform/sqlite";
import { openingSql } from "../../app/platform/sqlite/settings";
import { type PlainDatabase, ROWS_IN_A_TRANSACTION, type Step } from "./types";

export async function openPlainDatabase(): Promise<PlainDatabase> {
  const folder = mkdtempSync(join(tmpdir(), "kevra-bench-"));
  const engine = new DatabaseSync(join(folder, "plain.db"), { enableForeignKeyConstraints: false });
  engine.exec(`${openingSql(true)}; PRAGMA synchronous = NORMAL`);
  let held: readonly ManyRows[] = [];
  let steps: readonly Step[] = [];
  const prepared = new Map<string, StatementSync>();
  const prepare = (sql: string): StatementSync => {
    const statement = prepared.get(sql) ?? engine.prepare(sql);
    prepared.set(sql, statement);
    return statement;
  };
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
    holdSteps: async (next) => (steps = next),
    async runSteps() {
      for (const step of steps) {
        engine.exec("BEGIN");
        for (const [sql, params = []] of step) prepare(sql).all(...params);
        engine.exec("COMMIT");
      }
    },
    async close() {
      engine.close();
      rmSync(folder, { recursive: true });
    },
  };
}
