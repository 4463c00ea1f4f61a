import type { FailureKind } from "./failures";
import type { Durability, ManyRows, SqlResult, SqlRow, SqlStatement, SqlValue } from "./types";

/** Rows as one flat list, which crosses to the page in less than half the time of records. */
export interface PackedResult {
  readonly columns: readonly string[];
  readonly values: readonly SqlValue[];
  readonly rowsAffected: number;
}

export function unpack({ columns, values, rowsAffected }: PackedResult): SqlResult {
  const rows: SqlRow[] = [];
  for (let at = 0; at < values.length;) {
    const row: Record<string, SqlValue> = {};
    for (const column of columns) row[column] = values[at++] ?? null;
    rows.push(row);
  }
  return { rows, rowsAffected };
}

/** What the worker does for the page. */
export interface Engine {
  open(name: string): Promise<void>;
  batch(name: string, statements: readonly SqlStatement[], durability: Durability): readonly PackedResult[];
  writeRows(name: string, batches: readonly ManyRows[], durability: Durability): readonly number[];
  close(name: string): void;
  list(): readonly string[];
  copy(from: string, to: string): Promise<void>;
  move(from: string, to: string): Promise<void>;
  remove(name: string): void;
  bytes(name: string): Promise<Uint8Array<ArrayBuffer>>;
  end(): void;
}

export type Request = {
  [M in keyof Engine]: { readonly id: number; readonly method: M; readonly args: Parameters<Engine[M]> };
}[keyof Engine];

export interface Failure {
  readonly error: string;
  readonly kind: FailureKind | undefined;
}

/** Messages that the worker sends unasked: first that it has the engine, then whether it could open the files. */
export type Greeting = { readonly ready: boolean } | Failure;
export type Answer = { readonly id: number } & ({ readonly result: unknown } | Failure);
