import type { Sqlite3Static, WasmPointer } from "@sqlite.org/sqlite-wasm";
import type { PlainValue } from "./types";

/** The engine's own functions. Its friendlier `bind` takes ten times as long as the insert that follows. */
interface BindFunctions {
  sqlite3_bind_null(statement: WasmPointer, place: number): number;
  sqlite3_bind_int(statement: WasmPointer, place: number, value: number): number;
  sqlite3_bind_int64(statement: WasmPointer, place: number, value: bigint): number;
  sqlite3_bind_double(statement: WasmPointer, place: number, value: number): number;
  sqlite3_bind_text(
    statement: WasmPointer,
    place: number,
    start: number,
    length: number,
    destructor: number,
  ): number;
}

export type BindRow = (statement: WasmPointer, row: readonly PlainValue[]) => void;

/** Tells the engine that the text stays where it is until the next row comes. */
const STATIC = 0;

export function createRowBinder({ wasm }: Sqlite3Static): BindRow {
  const engine: BindFunctions = wasm.exports;
  const encoder = new TextEncoder();
  let size = 0;
  let start = 0;

  /**
   * Writes all texts of the row into the engine's memory at once. Gives their lengths in bytes, or nothing if these
   * equal the lengths of the texts.
   */
  const place = (row: readonly PlainValue[]): readonly number[] | undefined => {
    let text = "";
    for (const value of row) if (typeof value === "string") text += value;
    if (text.length * 3 > size) {
      if (size > 0) wasm.dealloc(start);
      size = Math.max(text.length * 3, 65_536);
      start = Number(wasm.alloc(size));
    }
    const memory = wasm.heap8u().subarray(start, start + size);
    if (encoder.encodeInto(text, memory).written === text.length) return undefined;
    let end = 0;
    return row.map((value) => {
      const length = typeof value === "string" ? encoder.encodeInto(value, memory.subarray(end)).written : 0;
      end += length;
      return length;
    });
  };

  return (statement, row) => {
    const lengths = place(row);
    let at = start;
    for (let index = 0; index < row.length; index++) {
      const value = row[index] ?? null;
      if (typeof value === "string") {
        const length = lengths?.[index] ?? value.length;
        engine.sqlite3_bind_text(statement, index + 1, at, length, STATIC);
        at += length;
      } else if (value === null) engine.sqlite3_bind_null(statement, index + 1);
      else if ((value | 0) === value) engine.sqlite3_bind_int(statement, index + 1, value);
      else if (Number.isSafeInteger(value)) engine.sqlite3_bind_int64(statement, index + 1, BigInt(value));
      else engine.sqlite3_bind_double(statement, index + 1, value);
    }
  };
}
