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
  type SqlValue,
} from "../platform/sqlite";
import type { Batch, BatchRunner, QueryOptions } from "./batches";
import { damageReports } from "./damage";
import type { EntityName } from "./entities";
import { openFile, releaseFile } from "./openFiles";
import { createRepository, type RepositoryOf } from "./repositories";
import { describeBatch } from "./sql";

type Verbose = QueryOptions & { readonly verbose: true };

/**
 * One holder's view of a database file. Once closed it stays closed: a task that kept it can no longer reach a
 * database, least of all that of another location.
 */
export class Connection implements BatchRunner {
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
    this.database = null;
    await releaseFile(this.fileName);
  }

  executeSql(batch: Batch, options: Verbose): Promise<readonly SqlResult[]>;
  executeSql(batch: Batch, options?: QueryOptions): Promise<readonly SqlRow[]>;
  async executeSql(
    batch: Batch,
    options: QueryOptions = {},
  ): Promise<readonly SqlResult[] | readonly SqlRow[]> {
    const database = this.connected();
    if (batch.length === 0) return [];
    try {
      const results = await database.batch(batch, options.durability);
      return options.verbose ? results : results.flatMap((result) => result.rows);
    } catch (error) {
      throw this.noteFailure(error, batch);
    }
  }

  runQuery(query: string | Batch, params: readonly SqlValue[] = []): Promise<readonly SqlRow[]> {
    return this.executeSql(typeof query === "string" ? [[query, params]] : query);
  }

  /** Many rows through few statements, in one transaction. Gives how many rows were written. */
  async writeRows(batches: readonly ManyRows[], durability: Durability): Promise<number> {
    const database = this.connected();
    try {
      return await database.writeRows(batches, durability);
    } catch (error) {
      throw this.noteFailure(
        error,
        batches.map(({ sql }) => [sql]),
      );
    }
  }

  /** A new repository with nothing pending. Tables go by the name of their entity, or as the server names them. */
  getRepository<N extends EntityName>(name: N): RepositoryOf<N>;
  getRepository(name: string): RepositoryOf<string>;
  getRepository(name: string) {
    return createRepository(this, name);
  }

  getRepositories<const N extends readonly EntityName[]>(
    ...names: N
  ): { [K in keyof N]: RepositoryOf<N[K]> } {
    return names.map((name) => createRepository(this, name)) as { [K in keyof N]: RepositoryOf<N[K]> };
  }

  private noteFailure(error: unknown, batch: Batch): unknown {
    logGeneral.error("QUICK_CONNECTION_SQL_FAILED", error, { json: describeBatch(batch) });
    if (error instanceof DatabaseDamagedError) damageReports.tell(this.fileName);
    // Said here once, whatever it was that could not be written.
    const content = getFullDeviceText(error);
    if (content) void dispatchAction(addToast({ toastId: "DEVICE_FULL", content, timeOut: 8000 }));
    return error;
  }

  private connected(): SqlDatabase {
    if (!this.database) throw new Error("No database connection");
    return this.database;
  }
}
