import { CHANGE_TIME, type Row, type Value } from "../data/tables";

export const VALUE = ["resultDouble", "resultText", "resultId", "resultString", "fileResultId", "isMarkedNA"];
/** Columns that hold what somebody has answered. */
export const GIVEN = [...VALUE, "completionTime", "personId", "systemRecorded"];
/** Columns that belong together: an answer's value never gets the person or the time of another. */
export const ANSWER = [...GIVEN, "saverId", "updateTime", "swept"];
const FLAGS = ["isMarkedNA", "systemRecorded", "swept"];

/** For marks, 0 and null are the same: never set, or taken away again. */
export const read = (row: Row | undefined, name: string): Value =>
  (FLAGS.includes(name) && row?.[name] === 0 ? null : row?.[name]) ?? null;
export const differs = (names: readonly string[], row: Row, other: Row | undefined): boolean =>
  names.some((name) => name in row && read(row, name) !== read(other, name));
export const hasValue = (row: Row): boolean => VALUE.some((name) => read(row, name) !== null);
/** An answer whose choices or photos stand in rows of their own has no value itself. */
export const isAnswered = (row: Row): boolean => row.completionTime != null || hasValue(row);

export const only = (row: Row, names: readonly string[]): Row =>
  Object.fromEntries(Object.entries(row).filter(([name]) => names.includes(name)));
export const without = (row: Row, names: readonly string[]): Row =>
  Object.fromEntries(Object.entries(row).filter(([name]) => !names.includes(name)));
/** What has to change in a stored row for it to become another version of it, to the letter. */
export const findChanges = (stored: Row, row: Row): Row =>
  Object.fromEntries(
    Object.entries(row).filter(
      ([name, value]) => name in stored && name !== CHANGE_TIME && value !== stored[name],
    ),
  );
