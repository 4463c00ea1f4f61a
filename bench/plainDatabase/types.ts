import type { ManyRows, SqlStatement, SqlValue } from "../../app/platform/sqlite";

export type Step = readonly SqlStatement[];

/** SQLite without any code of the application in between. It has a file of its own with the same settings. */
export interface PlainDatabase {
  execute(sql: string): Promise<unknown>;
  query(sql: string): Promise<readonly (readonly SqlValue[])[]>;
  /** Sends rows to the thread of the engine beforehand, so that `writeHeld` is measured without it. */
  hold(batches: readonly ManyRows[]): Promise<unknown>;
  /** Writes the held rows with one prepared statement for each batch, and 5,000 rows to a transaction. */
  writeHeld(): Promise<unknown>;
  holdSteps(steps: readonly Step[]): Promise<unknown>;
  /** Runs the held steps, each in a transaction. */
  runSteps(): Promise<unknown>;
  close(): Promise<unknown>;
}

export const ROWS_IN_A_TRANSACTION = 5000;
