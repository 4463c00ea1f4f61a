import { findEntity } from "../../database/entities";
import type { TableRows } from "../../http/syncHttpClient";
import { ANSWERS } from "./hooks/itemResultValue";

// Rows on their way from the server can be older than those that the device has when they arrive. These maps tell. All
// times are the server's, in seconds.

/** For each row that this device has sent: when the server had taken it. */
const takenAt = new Map<string, number>();

/** For each row taken from the live line since the last download was requested: the time of its version. */
const toldAt = new Map<string, number>();

/** Seconds, far longer than any message takes. */
const REMEMBERED = 24 * 3600;

const nameRow = (table: string, itemId: string): string => `${table}/${itemId}`;

const namesOf = ({ table, keys }: TableRows) => {
  const places = (findEntity(table)?.primaryKeys ?? []).map((key) => keys.indexOf(key));
  return (row: readonly unknown[]): string => nameRow(table, places.map((at) => row[at]).join(":"));
};

export const noteSentRows = (rows: ReadonlyMap<string, readonly string[]>, time: number): void => {
  for (const [row, taken] of takenAt) if (taken < time - REMEMBERED) takenAt.delete(row);
  for (const [table, itemIds] of rows)
    for (const itemId of itemIds) takenAt.set(nameRow(table, itemId), time);
};

export const noteToldRows = (update: TableRows, time: number): void => {
  const nameOf = namesOf(update);
  for (const row of update.rows) toldAt.set(nameOf(row), time);
};

export const forgetToldRows = (): void => toldAt.clear();

/**
 * Keeps, of rows from the live line, those written after the server took this device's last version. Nothing else tells
 * them apart: the row's mark is gone by then, and its own time is that of the version before the change. Rows of the
 * same second are dropped, since their order is unknown; the next download brings them.
 *
 * An answer that this device has sent, and all that stands beside it, first wait for a download: only that brings the
 * choices of others that the device has left out. Until then it would show some of them with its own, or name a version
 * of the answer without having its choices.
 */
export const newerThanSent = (update: TableRows, time: number, lastSync: number): TableRows => {
  const nameOf = namesOf(update);
  const answerAt = update.keys.indexOf(ANSWERS.includes(update.table) ? "id" : "itemResultId");
  const isWhole = (row: readonly unknown[]) =>
    ANSWERS.every((table) => lastSync >= (takenAt.get(nameRow(table, String(row[answerAt]))) ?? 0));
  const isNewer = (row: readonly unknown[]) => time > (takenAt.get(nameOf(row)) ?? 0) && isWhole(row);
  return { ...update, rows: update.rows.filter(isNewer) };
};

/**
 * Drops, from a download, the rows for which the live line has brought a newer version. The next download brings them.
 */
export const notOlderThanTold = (update: TableRows, time: number): TableRows => {
  if (toldAt.size === 0) return update;
  const nameOf = namesOf(update);
  return { ...update, rows: update.rows.filter((row) => time >= (toldAt.get(nameOf(row)) ?? 0)) };
};
