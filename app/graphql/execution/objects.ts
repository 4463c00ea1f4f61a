import type { Read, Value } from "./mapping";

// SQL gives each object as a list of its values, which is shorter to write and to read than names with values. Here
// they get their names back.

export type JsonObject = Record<string, unknown>;
type Values = readonly unknown[];
/** The long objects that many rows of an answer share, by database id. One map for each field that leads to such. */
export type Repeated = readonly ReadonlyMap<unknown, JsonObject>[];

export interface Shape {
  /** How many values the object has in the list. */
  readonly width: number;
  /** Where the row's own id stands among the values, if it was asked for. */
  readonly idPlace?: number;
  /** Makes the object from the values that begin at `at`. */
  readonly build: (values: Values, at: number, repeated: Repeated) => JsonObject;
}

/** How a field's value stands in the list of values. */
export type Slot =
  | { readonly kind: "value"; readonly read?: Read; readonly isId: boolean }
  | { readonly kind: "one"; readonly shape: Shape }
  | { readonly kind: "list"; readonly shape: Shape }
  /** The other object's values stand in the same list. The one at `sign` is null when there is no such object. */
  | { readonly kind: "joined"; readonly shape: Shape; readonly sign: number }
  /** The list has {mark: id} in place of the object, which many rows share. */
  | { readonly kind: "repeated"; readonly place: number; readonly mark: string };

export const buildAll = ({ build }: Shape, list: unknown, repeated: Repeated): readonly JsonObject[] =>
  (list as readonly Values[]).map((values) => build(values, 0, repeated));

export const buildOne = ({ build }: Shape, values: unknown, repeated: Repeated): JsonObject | null =>
  values === null ? null : build(values as Values, 0, repeated);

interface Field {
  readonly key: string;
  /** The place of the value that is null when the field has none. */
  readonly place: number;
  readonly nothing: unknown;
  readonly read?: Read;
  readonly nested?: (value: unknown, values: Values, at: number, repeated: Repeated) => unknown;
}

function toField(key: string, slot: Slot, start: number): Field {
  const field = { key, place: start, nothing: null };
  switch (slot.kind) {
    case "value":
      return { ...field, nothing: slot.read?.(null) ?? null, read: slot.read };
    case "list":
      return { ...field, nested: (value, _values, _at, repeated) => buildAll(slot.shape, value, repeated) };
    case "one":
      return { ...field, nested: (value, _values, _at, repeated) => buildOne(slot.shape, value, repeated) };
    case "joined":
      return {
        ...field,
        place: start + slot.sign,
        nested: (_value, values, at, repeated) => slot.shape.build(values, at + start, repeated),
      };
    case "repeated":
      return {
        ...field,
        nested: (value, _values, _at, repeated) =>
          repeated[slot.place]?.get((value as JsonObject)[slot.mark]) ?? null,
      };
  }
}

/** A field without a slot is `__typename`. */
export function objectShape(typeName: string, slots: readonly (readonly [string, Slot | null])[]): Shape {
  const fields: Field[] = [];
  let width = 0;
  let idPlace: number | undefined;
  for (const [key, slot] of slots) {
    if (!slot) {
      fields.push({ key, place: -1, nothing: typeName });
      continue;
    }
    fields.push(toField(key, slot, width));
    if (slot.kind === "value" && slot.isId) idPlace = width;
    width += slot.kind === "joined" ? Math.max(slot.shape.width, slot.sign + 1) : 1;
  }
  return {
    width,
    idPlace,
    build(values, at, repeated) {
      const object: JsonObject = {};
      // A plain loop, because this runs thousands of times for one answer, mostly before the engine has optimised it.
      for (let index = 0; index < fields.length; index++) {
        const field = fields[index]!;
        const value = field.place < 0 ? null : values[at + field.place];
        const { read, nested } = field;
        if (value === null) object[field.key] = field.nothing;
        else
          object[field.key] = read
            ? read(value as Value)
            : nested
              ? nested(value, values, at, repeated)
              : value;
      }
      return object;
    },
  };
}
