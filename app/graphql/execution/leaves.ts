import { type GraphQLOutputType, getNamedType, GraphQLBoolean, isEnumType } from "graphql";
import { toGlobalId } from "../../core/globalId";
import type { FieldMapping, Read, TypeMapping, Value } from "./mapping";

const toBoolean: Read = (value) => (value === null ? null : Boolean(value));

/** The function that turns a column's value into the field's, or undefined where it stays as it is, as most do. */
export function leafReader(
  typeName: string,
  mapping: TypeMapping,
  fieldName: string,
  type: GraphQLOutputType,
) {
  const field: FieldMapping | undefined = mapping.fields[fieldName];
  if (field?.kind === "relation") throw new Error(`${typeName}.${fieldName} leads to rows, not to a value`);
  if (fieldName === "id" && !mapping.rawId) return (id: Value) => toGlobalId(typeName, String(id));
  const { read } = field ?? {};
  const leaf = readerForType(type);
  return read && leaf ? (value: Value) => leaf(read(value)) : (read ?? leaf);
}

function readerForType(type: GraphQLOutputType): Read | undefined {
  const named = getNamedType(type);
  if (named === GraphQLBoolean) return toBoolean;
  if (!isEnumType(named)) return undefined;
  // A stored value without a name is given out as null: one odd row must not cost the others.
  const names = new Map(named.getValues().map(({ name, value }) => [value, name]));
  return (value) => names.get(value) ?? null;
}

/**
 * The enumeration's value, or null for a stored one without a name, at which the standard executor would fail. Values
 * that a query read back have their names already.
 */
export function namedOrNull(type: GraphQLOutputType, value: unknown): unknown {
  const named = getNamedType(type);
  if (!isEnumType(named)) return value;
  if (Array.isArray(value)) return value.map((entry) => namedOrNull(type, entry));
  return (
    named.getValues().find(({ name, value: stored }) => stored === value || name === value)?.value ?? null
  );
}
