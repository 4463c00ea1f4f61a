import type { SqlStatement } from "../platform/sqlite";
import { quoteText } from "./sql";

/**
 * A mark names a row that still has to go to the server. It is written in the same batch as the change. A second
 * change gives the row a new mark in place of the old one, with a new number: an upload that clears the marks it
 * has sent leaves the later one alone.
 */
const MARK_ROW = "INSERT OR REPLACE INTO DirtyEvent (tableName, itemId) VALUES (?, ?)";
const MARK_ROWS = "INSERT OR REPLACE INTO DirtyEvent (tableName, itemId) SELECT ?, value FROM json_each(?)";

/** `key` is the row's key value, or the list of them in the declared order. */
export const getDirtyRecordQuery = (tableName: string, key: string | readonly string[]): SqlStatement => [
  MARK_ROW,
  [tableName, typeof key === "string" ? key : key.join(":")],
];

export const markRows = (tableName: string, itemIds: readonly string[]): SqlStatement => [
  MARK_ROWS,
  [tableName, JSON.stringify(itemIds)],
];

/** Marks the rows that `selectIds` gives if the statement before has changed anything. */
export const markIfChangedSql = (tableName: string, selectIds: string): string =>
  `INSERT OR REPLACE INTO DirtyEvent (tableName, itemId)
    SELECT ${quoteText(tableName)}, * FROM (${selectIds}) WHERE changes() > 0`;

export const unmarkRows = (tableName: string, itemIds: readonly string[]): SqlStatement => [
  "DELETE FROM DirtyEvent WHERE tableName = ? AND itemId IN (SELECT value FROM json_each(?))",
  [tableName, JSON.stringify(itemIds)],
];

export const isMark = ([sql]: SqlStatement): boolean => sql === MARK_ROW || sql === MARK_ROWS;
