/*
 * Runs SQL for one holder of an open database file and reports what comes of it. Queries and bulk
 * writes first fetch the handle, which fails once the connection is closed, and then share one
 * error path that logs the failure, reports damage and rethrows. When a batch succeeds, the number
 * of rows each statement changed decides which tables are announced to listeners.
 */
import { getFullDeviceText } from "../core/fullDevice";
import { logGeneral } from "../core/logging";
import { dispatchAction } from "../core/store/bridge";
import { addToast } from "../core/toaster";
import {
  DatabaseDamagedError,
  type Durability,
  type ManyRows,
  type SqlDatabase,
  type SqlResult,
  type SqlRow,
  type SqlStatement,
  type SqlValue,
} from "../platform/sqlite";
import type { Batch, BatchRunner, QueryOptions } from "./batches";
import { changeReports } from "./changes";
import { damageReports } from "./damage";
import { type EntityName, findEntity } from "./entities";
import { openFile, releaseFile } from "./openFiles";
import { createRepository, type RepositoryOf } from "./repositories";
import { describeBatch } from "./sql";
import { findWrittenTable } from "./tableNames";

/**
 * Picks the overload that gives one result per statement, with its row count, instead of a single
 * list of rows.
 */
type Verbose = QueryOptions & { readonly verbose: true };

type ReadRows<Rows> = { readonly [Name in keyof Rows]: readonly Required<Rows>[Name][] };

/**
 * One holder's view of a database file. Once closed it stays closed: a task that kept it can no longer reach a
 * database, least of all that of another location.
 */
export class Connection implements BatchRunner {
  /**
   * Private, so that an instance comes from `open` and starts with an opened file. A null
   * `database` means closed, and nothing sets it again.
   */
  private constructor(
    readonly fileName: string,
    private database: SqlDatabase | null,
  ) {}

  static async open(fileName: string): Promise<Connection> {
    return new Connection(fileName, await openFile(fileName));
  }

  isDbConnected(): boolean {
    return this.database !== null;
  }

  async close(): Promise<void> {
    if (!this.database) return;
    // Cleared before the file is released, so a second call returns at once and each connection
    // releases its file only once.
    this.database = null;
    await releaseFile(this.fileName);
  }

  executeSql(batch: Batch, options: Verbose): Promise<readonly SqlResult[]>;
  executeSql<Row = SqlRow>(batch: Batch, options?: QueryOptions): Promise<readonly Row[]>;
  async executeSql(
    batch: Batch,
    options: QueryOptions = {},
  ): Promise<readonly SqlResult[] | readonly SqlRow[]> {
    // Comes before the check for an empty batch, so a closed connection rejects even when there is
    // nothing to run.
    const database = this.connected();
    if (batch.length === 0) return [];
    const results = await this.attempt(batch, () => database.batch(batch, options.durability));
    this.tellChanges(batch, (at) => results[at]?.rowsAffected);
    // Without `verbose` the rows of all statements run together in one list, and which statement
    // gave a row is lost.
    return options.verbose ? results : results.flatMap((result) => result.rows);
  }

  runQuery<Row = SqlRow>(query: string | Batch, params: readonly SqlValue[] = []): Promise<readonly Row[]> {
    return this.executeSql<Row>(typeof query === "string" ? [[query, params]] : query);
  }

  /** Reads several statements from one state of the database. Gives the rows of each by its name. */
  async readTogether<Rows extends object>(reads: {
    readonly [Name in keyof Rows]: SqlStatement;
  }): Promise<ReadRows<Rows>> {
    // `Object.values` and `Object.keys` go in the same order, so the result at position `at`
    // belongs to the name at `at`.
    const results = await this.executeSql(Object.values<SqlStatement>(reads), { verbose: true });
    const rows = Object.keys(reads).map((name, at) => [name, results[at]?.rows ?? []]);
    return Object.fromEntries(rows) as ReadRows<Rows>;
  }

  /** Writes many rows with few statements, in one transaction. Gives how many were written. */
  async writeRows(batches: readonly ManyRows[], durability: Durability): Promise<number> {
    const database = this.connected();
    // The SQL alone is enough for the log and for finding the tables. The rows stay out of both.
    const statements = batches.map(({ sql }) => [sql] as const);
    const counts = await this.attempt(statements, () => database.writeRows(batches, durability));
    this.tellChanges(statements, (at) => counts[at]);
    return counts.reduce((sum, count) => sum + count, 0);
  }

  /** A new repository with nothing pending. */
  getRepository<N extends EntityName>(name: N): RepositoryOf<N> {
    return createRepository(this, name);
  }

  getRepositories<const N extends readonly EntityName[]>(
    ...names: N
  ): { [K in keyof N]: RepositoryOf<N[K]> } {
    return names.map((name) => this.getRepository(name)) as { [K in keyof N]: RepositoryOf<N[K]> };
  }

  private async attempt<T>(batch: Batch, run: () => Promise<T>): Promise<T> {
    try {
      return await run();
    } catch (error) {
      logGeneral.error("QUICK_CONNECTION_SQL_FAILED", error, { json: describeBatch(batch) });
      if (error instanceof DatabaseDamagedError) damageReports.tell(this.fileName);
      // A full device is told here, once for all writes.
      const content = getFullDeviceText(error);
      // Not awaited: the caller gets the error without waiting for the toast.
      if (content) void dispatchAction(addToast({ toastId: "DEVICE_FULL", content, timeOut: 8000 }));
      throw error;
    }
  }

  /** Leaves out marks and undeclared tables, since no screen shows them. */
  private tellChanges(batch: Batch, countRows: (at: number) => number | undefined): void {
    // A count of 0 or undefined drops the statement. One row inserted into Note and one into
    // DirtyEvent, plus an UPDATE that matches nothing, leave only Note to announce.
    const written = batch.flatMap(([sql], at) => (countRows(at) ? (findWrittenTable(sql) ?? []) : []));
    const tables = new Set(written.filter((table) => table !== "DirtyEvent" && findEntity(table)));
    if (tables.size > 0) changeReports.tell({ fileName: this.fileName, tables: [...tables] });
  }

  private connected(): SqlDatabase {
    if (!this.database) throw new Error("No database connection");
    return this.database;
  }
}
