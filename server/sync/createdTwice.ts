import type { Row, SyncedTable } from "../data/tables";
import { ANSWER, isAnswered } from "./answerColumns";

/**
 * Whether a row follows from something, such as the list of a corrective action, so that several devices create the same
 * one. Lists that somebody has made or planned don't.
 */
const FOLLOWS: Readonly<Record<string, ((row: Row) => boolean) | undefined>> = {
  ListTemplate: ({ title }) => !title,
  ListInstance: ({ isTopLevel }) => isTopLevel === 0,
  ItemResult: () => true,
  ItemResultSubListInstance: () => true,
};

/**
 * What a device is taken to have started from, when it sends a row as new that another one has created as well. Only what
 * somebody has done since then is a change: an answer, or what is still empty here.
 */
export function startOfNewRow({ name }: SyncedTable, row: Row, current: Row): Row | undefined {
  if (!FOLLOWS[name]?.(row)) return undefined;
  // A value with which the item began replaces nobody's answer.
  const isGiven = isAnswered(row) && !(row.systemRecorded && isAnswered(current));
  const isEmpty = (column: string) =>
    name === "ItemResult" && ANSWER.includes(column) ? isGiven : current[column] === null;
  return Object.fromEntries(
    Object.entries(row).map(([column, value]) => [column, isEmpty(column) ? null : value]),
  );
}
