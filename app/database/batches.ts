import type { Durability, SqlRow, SqlStatement, SqlValue } from "../platform/sqlite";

export type Batch = readonly SqlStatement[];

export interface QueryOptions {
  /** One result for each statement instead of all rows in one list. */
  readonly verbose?: boolean;
  /** NORMAL is for rows that the server still has. What a person entered is written with FULL. */
  readonly durability?: Durability;
}

/** What repositories need of their connection. Whoever writes a statement says what its rows hold. */
export interface BatchRunner {
  /** Runs the batch as one transaction: all of it or nothing. */
  executeSql<Row = SqlRow>(batch: Batch, options?: QueryOptions): Promise<readonly Row[]>;
  /** One statement with its values, or a batch. */
  runQuery<Row = SqlRow>(query: string | Batch, params?: readonly SqlValue[]): Promise<readonly Row[]>;
}
