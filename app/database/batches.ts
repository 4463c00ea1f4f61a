import type { Durability, SqlRow, SqlStatement, SqlValue } from "../platform/sqlite";

export type Batch = readonly SqlStatement[];

export interface QueryOptions {
  /** Gives a result for each statement, and not all rows in one list. */
  readonly verbose?: boolean;
  /** NORMAL for rows that the server still has, FULL for what a person has entered. */
  readonly durability?: Durability;
}

/** What repositories need of their connection. `Row` is the caller's promise of what the rows hold. */
export interface BatchRunner {
  /** Runs the batch as one transaction: all of it or nothing. */
  executeSql<Row = SqlRow>(batch: Batch, options?: QueryOptions): Promise<readonly Row[]>;
  /** One statement with its values, or a batch. */
  runQuery<Row = SqlRow>(query: string | Batch, params?: readonly SqlValue[]): Promise<readonly Row[]>;
}
