import { retryEffect } from "../../core/async/retry";
import { logSyncDown, serialiseError } from "../../core/logging";
import { dispatchAction } from "../../core/store/bridge";
import {
  type Connection,
  fillWaiting,
  type ManyRows,
  type PlainValue,
  readNewColumns,
  writeServerRows,
} from "../../database";
import { type Entity, entities, findEntity } from "../../database/entities";
import type { TableRows } from "../../http/syncHttpClient";
import { clock } from "../../platform/clock";
import { syncDown } from "../../state/syncInfo";
import { type ReceivedRow, type SyncHooks, syncHooks } from "./hooks";
import { readLastSync } from "./lastSync";
import { newerThanSent, noteToldRows } from "./overtakenRows";

/** Rows written in one transaction. Between two of them, reads and people's changes have their turn. */
const ROWS_AT_ONCE = 5000;
const WRITE_ATTEMPTS = 3;

export const tablesComingDown: readonly string[] = Object.values<Entity>(entities)
  .filter(({ syncDown }) => syncDown)
  .map(({ tableName }) => tableName);

const isPlain = (value: unknown): value is PlainValue =>
  typeof value === "string" || typeof value === "number" || value === null;

const toPlainValue = (value: unknown): PlainValue => {
  if (isPlain(value)) return value;
  if (typeof value === "boolean") return Number(value);
  return value == null ? null : JSON.stringify(value);
};

type Rows = readonly (readonly PlainValue[])[];

const toRecords = (keys: readonly string[], rows: Rows): readonly ReceivedRow[] =>
  rows.map((row) => Object.fromEntries(keys.map((key, at) => [key, row[at] ?? null])));

/** Rows of one table that are ready to be written, with the table's hooks. */
interface PreparedRows {
  readonly entity: Entity;
  readonly keys: readonly string[];
  readonly rows: Rows;
  readonly hooks: SyncHooks | undefined;
}

const prepare = async (
  connection: Connection,
  { table, keys, rows: received }: TableRows,
  isWholeTable: boolean,
): Promise<PreparedRows | undefined> => {
  const entity = findEntity(table);
  if (!entity?.syncDown) {
    logSyncDown("SYNC_DOWN_TABLE_SKIPPED", { table });
    return undefined;
  }
  const hooks = syncHooks[entity.tableName];
  const rows = received.map((row) => (row.every(isPlain) ? row : row.map(toPlainValue)));
  if (rows.length === 0 || !hooks?.beforeUpsert) return { entity, keys, rows, hooks };
  const kept = await hooks.beforeUpsert(toRecords(keys, rows), connection, isWholeTable);
  return { entity, keys, rows: kept.map((row) => keys.map((key) => row[key] ?? null)), hooks };
};

interface CommitOptions {
  readonly syncedTime: number;
  readonly unlessNewer?: boolean;
  readonly more?: readonly ManyRows[];
}

/** Gives the errors of failed attempts. */
const write = async (
  connection: Connection,
  tables: readonly PreparedRows[],
  { more, ...options }: CommitOptions,
): Promise<readonly unknown[]> => {
  const failedAttempts: unknown[] = [];
  const serverRows = tables.map(({ entity, keys, rows }) => ({ entity, keys, rows, ...options }));
  await retryEffect(() => writeServerRows(connection, serverRows, more), WRITE_ATTEMPTS, failedAttempts);
  for (const { hooks, keys, rows } of tables)
    if (rows.length > 0)
      await hooks?.onSyncDownCompleted?.(toRecords(keys, rows), connection, options.syncedTime);
  return failedAttempts;
};

/**
 * Writes rows of one table that the server has sent, and runs the table's hooks. Rows with unsent changes stay as they
 * are. Gives false for a table that this version of the application doesn't know.
 */
export const commitRemoteTableUpdates = async (
  connection: Connection,
  received: TableRows,
  syncedTime: number,
  { unlessNewer = false } = {},
): Promise<boolean> => {
  const start = clock.now();
  const prepared = await prepare(connection, received, false);
  if (!prepared) return false;
  const { rows } = prepared;
  for (let from = 0; from < rows.length; from += ROWS_AT_ONCE) {
    const batch = rows.slice(from, from + ROWS_AT_ONCE);
    const failedAttempts = await write(connection, [{ ...prepared, rows: batch }], {
      syncedTime,
      unlessNewer,
    });
    logSyncDown("SYNC_DOWN_COMMIT_TABLE", {
      table: received.table,
      count: batch.length,
      "%dt": clock.now() - start,
      json: JSON.stringify(failedAttempts.map(serialiseError)),
    });
  }
  return true;
};

/**
 * Writes a page of the first download, or of one that brings the values of new columns, together with the note of how far
 * it has come.
 */
export const commitPage = async (
  connection: Connection,
  received: readonly TableRows[],
  syncedTime: number,
  progress: ManyRows,
): Promise<void> => {
  const tables: PreparedRows[] = [];
  for (const rows of received) {
    const prepared = await prepare(connection, rows, true);
    if (prepared) tables.push(prepared);
  }
  const newColumns = await readNewColumns(connection);
  const filled = tables.flatMap((table) => fillWaiting(table, newColumns));
  await write(connection, tables, { syncedTime, more: [...filled, progress] });
};

/**
 * Writes rows that came over the live line. If they have a time, they never replace newer ones, however those have
 * come.
 */
export const commitLiveUpdates = async (
  connection: Connection,
  update: TableRows,
  receiptTime: number,
): Promise<boolean> => {
  const serverTime = Number(update.rows[0]?.[update.keys.indexOf("syncedTime")]);
  const current = serverTime ? newerThanSent(update, serverTime, await readLastSync(connection)) : update;
  if (serverTime) noteToldRows(current, serverTime);
  // A download that is on its way may be older.
  if (current.rows.length < update.rows.length) void dispatchAction(syncDown());
  const isKnown = await commitRemoteTableUpdates(connection, current, serverTime || receiptTime, {
    unlessNewer: Boolean(serverTime),
  });
  if (!isKnown) throw new Error(`There is no table ${update.table}`);
  return true;
};
