import type { PreparedStatement } from "@sqlite.org/sqlite-wasm";
import type { ManyRows, SqlValue } from "../../app/platform/sqlite";
import { startEngine } from "../../app/platform/sqlite/engine.web";
import { openingSql } from "../../app/platform/sqlite/settings";
import { type PlainDatabase, ROWS_IN_A_TRANSACTION, type Step } from "./types";

const engine = await startEngine();
const pool = await engine.installOpfsSAHPoolVfs({ name: "plain", directory: "plain", clearOnInit: true });
const database = new pool.OpfsSAHPoolDb("/plain.db");
database.exec(`${openingSql(true)}; PRAGMA synchronous = NORMAL`);
let held: readonly ManyRows[] = [];
let steps: readonly Step[] = [];
const prepared = new Map<string, PreparedStatement>();

function run(sql: string, params: readonly SqlValue[]): void {
  const statement = prepared.get(sql) ?? database.prepare(sql);
  prepared.set(sql, statement);
  if (params.length > 0) statement.bind([...params]);
  while (statement.step()) statement.get([]);
  statement.reset(true);
}

const plain: PlainDatabase = {
  execute: async (sql) => void database.exec(sql),
  query: async (sql) => database.selectArrays(sql) as SqlValue[][],
  hold: async (batches) => void (held = batches),
  async writeHeld() {
    for (const { sql, rows } of held) {
      const statement = database.prepare(sql);
      for (let from = 0; from < rows.length; from += ROWS_IN_A_TRANSACTION) {
        database.exec("BEGIN");
        for (const row of rows.slice(from, from + ROWS_IN_A_TRANSACTION))
          statement.bind([...row]).stepReset();
        database.exec("COMMIT");
      }
      statement.finalize();
    }
  },
  holdSteps: async (next) => void (steps = next),
  async runSteps() {
    for (const step of steps) {
      database.exec("BEGIN");
      for (const [sql, params = []] of step) run(sql, params);
      database.exec("COMMIT");
    }
  },
  async close() {
    for (const statement of prepared.values()) statement.finalize();
    database.close();
  },
};

type Call = { readonly method: keyof PlainDatabase; readonly value: never };
self.addEventListener("message", async ({ data: { method, value } }: MessageEvent<Call>) => {
  try {
    self.postMessage({ result: await plain[method](value) });
  } catch (error) {
    self.postMessage({ error: String(error) });
  }
});
self.postMessage({});
