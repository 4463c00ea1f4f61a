import { findEntity } from "../../database/entities";
import type { TableRows } from "../../http/syncHttpClient";

// What is on its way from the server can be older than what the device has of a row by then. Times are the servers', in
// seconds.

/** By row, when they had taken what was last sent of it. */
const takenAt = new Map<string, number>();

/** By row, the time of the version that the live line has brought since the last download was asked for. */
const toldAt = new Map<string, number>();

/** Longer than a message stays on its way. */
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
 * Of what the live line brings, the rows that the server wrote after it took what this device has sent of them. Nothing else would
 * tell: a row's mark is gone, and its own time still names the version that the change began with. Of the same second
 * nobody knows; the next download brings the row all the same.
 */
export const newerThanSent = (update: TableRows, time: number): TableRows => {
  const nameOf = namesOf(update);
  return { ...update, rows: update.rows.filter((row) => time > (takenAt.get(nameOf(row)) ?? 0)) };
};

/** Of a download, the rows that the live line has not overtaken. The next one brings the others. */
export const notOlderThanTold = (update: TableRows, time: number): TableRows => {
  if (toldAt.size === 0) return update;
  const nameOf = namesOf(update);
  return { ...update, rows: update.rows.filter((row) => time >= (toldAt.get(nameOf(row)) ?? 0)) };
};
