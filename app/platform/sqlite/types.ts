/**
 * SQLite as the application needs it: one engine handle for each file, whole batches as one step, and the
 * files that the engine keeps. Names are plain file names ("<location id>.db"); where they lie is each
 * platform's business, since a browser keeps them in a store of its own.
 */
export type PlainValue = string | number | null;
export type SqlValue = PlainValue | Uint8Array;
export type SqlRow = Readonly<Record<string, SqlValue>>;
export type SqlStatement = readonly [sql: string, params?: readonly SqlValue[]];

export interface SqlResult {
  readonly rows: readonly SqlRow[];
  readonly rowsAffected: number;
}

/** FULL survives a power cut; NORMAL may lose the last commits, which is fine for what the server still has. */
export type Durability = "FULL" | "NORMAL";

/** Many rows through one statement. `sql` has one "?" for each value of a row. */
export interface ManyRows {
  readonly sql: string;
  readonly rows: readonly (readonly PlainValue[])[];
}

export interface SqlDatabase {
  /**
   * Runs the statements from BEGIN to COMMIT with no other statement in between, and takes all of them back
   * when one fails. One result for each statement.
   */
  batch(statements: readonly SqlStatement[], durability?: Durability): Promise<readonly SqlResult[]>;
  /**
   * Writes many rows in one transaction, each batch in its platform's fastest way. Gives the rows affected by each
   * batch.
   */
  writeRows(batches: readonly ManyRows[], durability?: Durability): Promise<readonly number[]>;
  /** A whole copy under another name, also while the database is in use. */
  copyTo(name: string): Promise<void>;
  /** Resolves when running work is done and the file is free. Closing twice is fine. */
  close(): Promise<void>;
}

/** Opening fails with this when another tab or process holds the databases. */
export class DatabaseInUseError extends Error {
  override readonly name = "DatabaseInUseError";
}

/** The file is no database any more, or a part of it that was asked for cannot be read. */
export class DatabaseDamagedError extends Error {
  override readonly name = "DatabaseDamagedError";
}

/** The device has no room for what was to be written. Nothing of it is there. */
export class StorageFullError extends Error {
  override readonly name = "StorageFullError";
}

export interface Sqlite {
  /** Opens the file, creating it when there is none. A second call for an open file gives the same handle. */
  open(name: string): Promise<SqlDatabase>;
  list(): Promise<readonly string[]>;
  exists(name: string): Promise<boolean>;
  /** Moving, copying and removing take the companion files ("-wal", "-shm", "-journal") along. Only closed files. */
  move(from: string, to: string): Promise<void>;
  copy(from: string, to: string): Promise<void>;
  remove(name: string): Promise<void>;
  /** The file's bytes, for an upload. */
  bytes(name: string): Promise<Uint8Array>;
  /** Only in browsers that ask people whether a page may store data for good: has them asked, unless their answer is known. */
  readonly askToKeep?: () => void;
}
