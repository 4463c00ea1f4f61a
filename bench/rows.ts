import type { PlainValue } from "../app/database";
import type { Column, Entity } from "../app/database/entities";

/** The same numbers in every run. */
export function createRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

export interface TableRows {
  readonly table: string;
  readonly keys: readonly string[];
  readonly rows: readonly (readonly PlainValue[])[];
}

/** A location's rows as its server sends them: random ids, short texts, and a third of the other values missing. */
export function makeRows(entity: Entity, count: number, seed = 1): TableRows {
  const random = createRandom(seed);
  const newId = () =>
    Array.from({ length: 4 }, () =>
      Math.floor(random() * 2 ** 32)
        .toString(16)
        .padStart(8, "0"),
    ).join("");
  const parents = Array.from({ length: Math.ceil(count / 20) }, newId);
  const valueOf = ({ name, type, isPrimary, nullable }: Column): PlainValue => {
    if (isPrimary) return newId();
    if (nullable && random() < 0.33) return null;
    if (name.endsWith("Id")) return parents[Math.floor(random() * parents.length)] ?? null;
    if (type === "text") return `Soup of the day, no. ${Math.floor(random() * 1000)}`;
    return type === "int" ? 1_700_000_000 + Math.floor(random() * 1e7) : Math.floor(random() * 1000) / 10;
  };
  const columns = entity.columns.filter(({ name, syncDown }) => syncDown && name !== "syncedTime");
  return {
    table: entity.tableName,
    keys: columns.map(({ name }) => name),
    rows: Array.from({ length: count }, () => columns.map(valueOf)),
  };
}
