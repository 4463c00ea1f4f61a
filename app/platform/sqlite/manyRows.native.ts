import type { ManyRows, PlainValue } from "./types";

const ROWS_IN_A_TEXT = 5_000;
const VALUES_CLAUSE = /\bVALUES\s*\((\s*\?\s*(?:,\s*\?\s*)*)\)/i;

/**
 * Each call into the engine costs more than the work that it does for one value. So an INSERT takes all its rows
 * as one JSON text: "VALUES (?, ?)" becomes a SELECT over that text. (With json_each it would take three times as long:
 * that one writes each row out as a text again.)
 */
function readingJson(sql: string): string | undefined {
  const placeholders = VALUES_CLAUSE.exec(sql)?.[1];
  if (placeholders === undefined) return undefined;
  const width = placeholders.split(",").length;
  if (sql.split("?").length !== width + 1) return undefined;
  const values = Array.from({ length: width }, (_, at) => `value ->> ${at}`).join(", ");
  // Without the WHERE, a following ON CONFLICT would be read as part of a join.
  return sql.replace(VALUES_CLAUSE, () => `SELECT ${values} FROM jsonb_each(?) WHERE true`);
}

interface PackedRows {
  readonly sql: string;
  /** The lists of values with which the statement is to run, one after the other. */
  readonly runs: readonly (readonly PlainValue[])[];
}

export function packRows({ sql, rows }: ManyRows): PackedRows {
  const jsonSql = readingJson(sql);
  if (jsonSql === undefined) return { sql, runs: rows };
  const runs: [string][] = [];
  for (let at = 0; at < rows.length; at += ROWS_IN_A_TEXT)
    runs.push([JSON.stringify(rows.slice(at, at + ROWS_IN_A_TEXT))]);
  return { sql: jsonSql, runs };
}
