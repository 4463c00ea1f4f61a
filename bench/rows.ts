import type { PlainValue } from "../app/database";
import type { Column, Entity } from "../app/database/entities";
import { createChance } from "../app/platform/random/chance";

export interface TableRows {
  readonly table: string;
  readonly keys: readonly string[];
  readonly rows: readonly (readonly PlainValue[])[];
}

/**
 * Makes rows as a location's server sends them, with random ids and short texts. A third of the optional values is
 * missing.
 */
export function makeRows(entity: Entity, count: number): TableRows {
  const { below, happens, pick } = createChance(1);
  const newId = () =>
    Array.from({ length: 4 }, () =>
      below(2 ** 32)
        .toString(16)
        .padStart(8, "0"),
    ).join("");
  const parents = Array.from({ length: Math.ceil(count / 20) }, newId);
  const valueOf = ({ name, type, isPrimary, nullable }: Column): PlainValue => {
    if (isPrimary) return newId();
    if (nullable && happens(0.33)) return null;
    if (name.endsWith("Id")) return pick(parents);
    if (type === "text") return `Soup of the day, no. ${below(1000)}`;
    return type === "int" ? 1_700_000_000 + below(1e7) : below(1000) / 10;
  };
  const columns = entity.columns.filter(({ name, syncDown }) => syncDown && name !== "syncedTime");
  return {
    table: entity.tableName,
    keys: columns.map(({ name }) => name),
    rows: Array.from({ length: count }, () => columns.map(valueOf)),
  };
}
