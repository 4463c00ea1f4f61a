import type { ManyRows, SqlStatement, SqlValue } from "../../app/platform/sqlite";

export type Step = readonly SqlStatement[];

/** The engine without anything of ours in between, on a file of its own with the same settings. */
export interface PlainDatabase {
  execute(sql: string): Promise<unknown>;
  query(sql: string): Promise<readonly (readonly SqlValue[])[]>;
  /** Brings the rows to where the engine runs, so that their way is not measured. */
  hold(batches: readonly ManyRows[]): Promise<unknown>;
  /** One prepared statement for each batch, run for each row, with 5,000 rows to a transaction. */
  writeHeld(): Promise<unknown>;
  holdSteps(steps: readonly Step[]): Promise<unknown>;
  /** Each step is one transaction. */
  runSteps(): Promise<unknown>;
  close(): Promise<unknown>;
}

export const ROWS_IN_A_TRANSACTION = 5000;
