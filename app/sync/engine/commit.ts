import { logSyncDown, serialiseError } from "../../core/logging";
import { type Connection, type SqlValue, writeServerRows } from "../../database";
import { type Entity, entities, findEntity } from "../../database/entities";
import { clock } from "../../platform/clock";
import type { TableRows } from "../../graphql/http/syncHttpClient";
import { type ReceivedRow, syncHooks } from "./hooks";
import { retryEffect } from "./retry";

/** Rows of one transaction. Reads and what a person enters find their place in between. */
const ROWS_AT_ONCE = 5000;
const WRITE_ATTEMPTS = 3;

export const tablesComingDown: readonly string[] = Object.values<Entity>(entities)
  .filter(({ syncDown }) => syncDown)
  .map(({ tableName }) => tableName);

const toSqlValue = (value: unknown): SqlValue => {
  if (typeof value === "string" || typeof value === "number") return value;
  if (typeof value === "boolean") return Number(value);
  return value == null ? null : JSON.stringify(value);
};

type Rows = readonly (readonly SqlValue[])[];

const toRecords = (keys: readonly string[], rows: Rows): readonly ReceivedRow[] =>
  rows.map((row) => Object.fromEntries(keys.map((key, at) => [key, row[at] ?? null])));

/**
 * Writes the rows of one table that the server sent, and does what the table needs beside. Rows that were changed
 * here and not sent yet stay as they are. Says whether this version of the application has such a table.
 */
export const commitRemoteTableUpdates = async (
  connection: Connection,
  { table, keys, rows: received }: TableRows,
  syncedTime: number,
  { unlessNewer = false } = {},
): Promise<boolean> => {
  const entity = findEntity(table);
  if (!entity?.syncDown) {
    logSyncDown("SYNC_DOWN_TABLE_SKIPPED", { table });
    return false;
  }
  if (received.length === 0) return true;
  const start = clock.now();
  const hooks = syncHooks[entity.tableName];
  const prepare = async (sent: Rows): Promise<Rows> => {
    if (!hooks?.beforeUpsert) return sent;
    const prepared = await hooks.beforeUpsert(toRecords(keys, sent), connection);
    return prepared.map((row) => keys.map((key) => row[key] ?? null));
  };
  const rows = await prepare(received.map((row) => row.map(toSqlValue)));
  for (let from = 0; from < rows.length; from += ROWS_AT_ONCE) {
    const batch = rows.slice(from, from + ROWS_AT_ONCE);
    const failedAttempts: unknown[] = [];
    const write = () => writeServerRows(connection, [{ entity, keys, rows: batch, syncedTime, unlessNewer }]);
    await retryEffect(write, WRITE_ATTEMPTS, failedAttempts);
    await hooks?.onSyncDownCompleted?.(toRecords(keys, batch), connection);
    logSyncDown("SYNC_DOWN_COMMIT_TABLE", {
      table,
      count: batch.length,
      "%dt": clock.now() - start,
      json: JSON.stringify(failedAttempts.map(serialiseError)),
    });
  }
  return true;
};

/**
 * The same for rows that the server sends by itself. It may say as of which time they are; then they never take the
 * place of newer ones, whichever way those came.
 */
export const commitLiveUpdates = async (
  connection: Connection,
  update: TableRows,
  receiptTime: number,
): Promise<boolean> => {
  const serverTime = Number(update.rows[0]?.[update.keys.indexOf("syncedTime")]);
  const isKnown = await commitRemoteTableUpdates(connection, update, serverTime || receiptTime, {
    unlessNewer: Boolean(serverTime),
  });
  if (!isKnown) throw new Error(`There is no table ${update.table}`);
  return true;
};
