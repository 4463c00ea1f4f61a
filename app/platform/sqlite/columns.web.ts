import type { Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import type { SqlValue } from "./types";

/** The engine's own functions. Its friendlier ones check and convert so much that reading takes seven times as long. */
interface ColumnFunctions {
  sqlite3_column_type(statement: number, column: number): number;
  sqlite3_column_int64(statement: number, column: number): bigint;
  sqlite3_column_double(statement: number, column: number): number;
  sqlite3_column_text(statement: number, column: number): number;
  sqlite3_column_blob(statement: number, column: number): number;
  sqlite3_column_bytes(statement: number, column: number): number;
}

const INTEGER = 1;
const FLOAT = 2;
const TEXT = 3;
const BLOB = 4;

export type ReadColumn = (statement: number, column: number) => SqlValue;

export function createColumnReader({ wasm }: Sqlite3Static): ReadColumn {
  const engine: ColumnFunctions = wasm.exports;
  const decoder = new TextDecoder();
  /** The memory moves when it grows, so it is asked for each time, after the engine has put the value there. */
  const contentAt = (start: number, statement: number, column: number) =>
    wasm.heap8u().subarray(start, start + engine.sqlite3_column_bytes(statement, column));

  return (statement, column) => {
    switch (engine.sqlite3_column_type(statement, column)) {
      case INTEGER:
        return Number(engine.sqlite3_column_int64(statement, column));
      case FLOAT:
        return engine.sqlite3_column_double(statement, column);
      case TEXT:
        return decoder.decode(contentAt(engine.sqlite3_column_text(statement, column), statement, column));
      case BLOB:
        return contentAt(engine.sqlite3_column_blob(statement, column), statement, column).slice();
      default:
        return null;
    }
  };
}
