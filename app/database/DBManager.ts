import { logDb, logGeneral } from "../core/logging";
import { DatabaseDamagedError, sqlite, type SqlRow, type SqlValue } from "../platform/sqlite";
import type { Batch } from "./batches";
import { changeReports } from "./changes";
import { Connection } from "./Connection";
import { damageReports } from "./damage";
import { backupDB, checkIsDbFilename, getDBNameFromAuthInfo } from "./files";

interface ConnectionPair {
  readonly read: Connection;
  readonly write: Connection;
}

/** Loaded when it is needed, which is seldom. */
const replace = async (name: string, isDamaged: boolean) =>
  (await import("./replaceDatabase")).replaceDatabase(name, isDamaged);

/** Owns the location database: one is open at a time, and everything reaches it through here. */
export class DBManager {
  /** File name of the open database. */
  currentDB: string | null = null;
  sqliteVersion: string | null = null;
  /**
   * Whether feature toggles ask for these kinds of connections. Here all share one handle, so only diagnostics read it.
   */
  useQuickConnection = false;
  useNonBlockingQuery = false;

  private current: Connection | null = null;
  /** Opening, closing and backups run one after another. */
  private turn: Promise<unknown> = Promise.resolve();
  /** After `close`, no operation has its turn any more. */
  private ended = false;

  /**
   * Opens a location's database in place of the open one. After a failure it can be tried again. A damaged database is
   * replaced by a new one, which gets only those of its rows that the server doesn't have.
   */
  useDB(name: string): Promise<this> {
    return this.inTurn(async () => {
      if (name !== this.currentDB) {
        await this.closeCurrent();
        await this.openWhole(name);
        logDb("DB_CONNECTED", { sqliteVersion: this.sqliteVersion });
      }
      return this;
    });
  }

  get connections(): ConnectionPair {
    if (!this.current) throw new Error("No database connection");
    return { read: this.current, write: this.current };
  }

  /**
   * While no database is open, the promise never settles: whoever asks then belongs to a location that the person has
   * left or not reached yet.
   */
  runReadQuery<Row = SqlRow>(query: string | Batch, params?: readonly SqlValue[]): Promise<readonly Row[]> {
    return this.current?.runQuery<Row>(query, params) ?? new Promise<never>(() => {});
  }

  runWriteQuery(query: string | Batch, params?: readonly SqlValue[]): Promise<readonly SqlRow[]> {
    return this.runReadQuery(query, params);
  }

  /**
   * The shared connection for the open location. Another location of this device gets one of its own, which the caller
   * closes. Null when the location has no database here.
   */
  async getConnection(locationId?: string | null): Promise<Connection | null> {
    const name = `${locationId}.db`;
    if (!locationId || name === this.currentDB || this.ended) return this.current;
    // Waits for its turn: a file that is being opened or set aside must not be opened a second time.
    return this.inTurn(async () => {
      if (name === this.currentDB) return this.current;
      logGeneral("DB_CONNECTION_OPENED", { json: JSON.stringify(`${name} WRITE`) });
      // Checked because the id can come from a row of the server.
      if (!checkIsDbFilename(name) || !(await sqlite.exists(name))) return null;
      return Connection.open(name);
    });
  }

  /** Runs `work` with the database of any location on this device. Gives null when the location has none here. */
  async withConnection<Result>(
    locationId: string | null | undefined,
    work: (connection: Connection) => Promise<Result>,
  ): Promise<Result | null> {
    const connection = await this.getConnection(locationId);
    const isShared = connection === this.current;
    try {
      return connection && (await work(connection));
    } finally {
      if (!isShared) await connection?.close();
    }
  }

  enableQuickConnection(on: boolean): void {
    this.useQuickConnection = on;
  }

  enableNonBlockingQuery(on: boolean): void {
    this.useNonBlockingQuery = on;
  }

  /**
   * Closes the database for the rest of this run: the application deletes its data and restarts, and nothing may open
   * the file again.
   */
  async close(): Promise<void> {
    if (this.currentDB === null) return;
    await this.inTurn(async () => {
      await this.closeCurrent();
      this.ended = true;
    });
  }

  async closeAllConnections(): Promise<this> {
    await this.inTurn(() => this.closeCurrent());
    return this;
  }

  /**
   * Sets a location's database aside, so that the location is downloaded anew. The next database takes over its unsent
   * rows. Gives true when it was the open one: nothing is open then, and the application must restart.
   */
  moveDBToBackup(locationId: string): Promise<boolean> {
    return this.inTurn(() => this.moveAside(getDBNameFromAuthInfo({ locationId }), false));
  }

  /** Sets the open database aside because a part of it can't be read. */
  replaceDamagedDB(): Promise<boolean> {
    return this.inTurn(() => this.moveAside(this.currentDB ?? "", true));
  }

  /** Makes a complete copy for support, while the database stays in use. Gives the copy's name. */
  copyDBToBackup(fileName: string): Promise<string> {
    return this.inTurn(() => backupDB(fileName, false));
  }

  /** Calls `listener` when a part of the open database can't be read. */
  onDamage(listener: () => void): () => void {
    return damageReports.add((name) => {
      if (name === this.currentDB) listener();
    });
  }

  /**
   * Tells at each write which tables of the open database have changed. `followTables` is for code that reads them then: it
   * waits until writing pauses.
   */
  onChange(listener: (tables: readonly string[]) => void): () => void {
    return changeReports.add(({ fileName, tables }) => {
      if (fileName === this.currentDB) listener(tables);
    });
  }

  private async openWhole(name: string): Promise<void> {
    try {
      await this.open(name);
    } catch (error) {
      if (!(error instanceof DatabaseDamagedError)) throw error;
      await replace(name, true);
      await this.open(name);
    }
  }

  private async moveAside(name: string, isDamaged: boolean): Promise<boolean> {
    const isOpen = name === this.currentDB;
    if (isOpen) await this.closeCurrent();
    try {
      await replace(name, isDamaged);
    } catch (error) {
      if (isOpen) await this.open(name);
      throw error;
    }
    this.ended = isOpen;
    return isOpen;
  }

  private async open(name: string): Promise<void> {
    const connection = await Connection.open(name);
    try {
      const [row] = await connection.executeSql([["SELECT sqlite_version() AS sqliteVersion"]]);
      this.sqliteVersion = row?.sqliteVersion == null ? null : String(row.sqliteVersion);
    } catch (error) {
      await connection.close();
      throw error;
    }
    this.current = connection;
    this.currentDB = name;
  }

  private async closeCurrent(): Promise<void> {
    const connection = this.current;
    this.current = null;
    this.currentDB = null;
    try {
      await connection?.close();
    } catch (error) {
      logGeneral.error("DB_CLOSE_FAILED", error);
      throw error;
    }
  }

  private inTurn<T>(task: () => Promise<T>): Promise<T> {
    const result = this.turn.then(task);
    const done = () => (this.ended ? new Promise(() => {}) : undefined);
    this.turn = result.then(done, done);
    return result;
  }
}

export default new DBManager();
