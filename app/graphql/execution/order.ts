import { GraphQLError } from "graphql";
import type { Order, RelationField, TypeMapping } from "./mapping";
import { raw, type Sql, sql } from "./sql";

export const columnOrder = (row: Sql, order: Order): Sql =>
  raw(
    Object.entries(order)
      .map(([name, way]) => `${row.text}."${name}" ${way}`)
      .join(", "),
  );

/**
 * Sorts by the key last: rows with equal values would otherwise change places whenever the engine finds them another
 * way.
 */
export const orderSql = (row: Sql, { key = ["id"] }: TypeMapping, terms: Sql): Sql =>
  sql` ORDER BY ${terms}, ${raw(key.map((name) => `${row.text}."${name}"`).join(", "))}`;

/** Empty where the relation has no order. */
export function relationOrder(row: Sql, other: Sql, mapping: TypeMapping, { order }: RelationField): Sql {
  if (!order) return raw("");
  return orderSql(
    other,
    mapping,
    typeof order === "function" ? order(row, other) : columnOrder(other, order),
  );
}

/** A direction as requests write it, in either case. */
export function directionOf(text: string): "ASC" | "DESC" {
  const direction = text.toUpperCase();
  if (direction === "ASC" || direction === "DESC") return direction;
  throw new GraphQLError(`"${text}" is no direction to sort in`);
}
