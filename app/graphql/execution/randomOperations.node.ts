/*
 * Writes random GraphQL queries as text, guided by the schema's types and the mappings. A root
 * operation starts at one field of Query; from there `field` and `selection` call each other, one
 * level deeper each time, until the limit in the world allows no more fields that lead to objects.
 * Choices of fields, aliases and arguments all draw on the one chance object that is handed down.
 */
import {
  getNamedType,
  getNullableType,
  type GraphQLInputType,
  type GraphQLObjectType,
  isEnumType,
  isInputObjectType,
  isListType,
  isNonNullType,
  isObjectType,
} from "graphql";
import { toGlobalId } from "../../core/globalId";
import type { Chance } from "../../platform/random/chance";
import { typeMappings } from "../types";
import { onServer } from "./mapping";
import { getSchema } from "./schema";

interface World {
  readonly chance: Chance;
  /** Database ids of existing rows. */
  readonly ids: readonly string[];
  /** Unix seconds, near the times of the rows. */
  readonly now: number;
  /** The deepest nesting of a selection. Rows multiply from level to level, and the plain resolver takes its time. */
  readonly levels: number;
}

interface Input {
  readonly name: string;
  readonly type: GraphQLInputType;
}

/** Fields that a type can be sorted by. */
const sortable = (typeName: string): readonly string[] => [
  "id",
  ...Object.entries(typeMappings[typeName]?.fields ?? {}).flatMap(([name, { kind }]) =>
    kind === "column" ? name : [],
  ),
];

/**
 * Gives a literal as it stands in query text. `about` names the type whose ids and columns fit,
 * and `orders`, once set by an input object with "order" in its name, holds for everything nested
 * in it.
 */
function inputValue(world: World, { name, type }: Input, about: string, orders: boolean): string {
  const { happens, pick } = world.chance;
  const plain = getNullableType(type);
  // Up to two items, each with an even chance, so the empty list occurs too.
  if (isListType(plain)) {
    const one = () => (happens(0.5) ? [inputValue(world, { name, type: plain.ofType }, about, orders)] : []);
    return `[${[...one(), ...one()].join()}]`;
  }
  if (isInputObjectType(plain))
    return `{${inputs(world, Object.values(plain.getFields()), about, orders || /order/i.test(name))}}`;
  if (isEnumType(plain)) return pick(plain.getValues()).name;
  if (plain.name === "ID") return JSON.stringify(toGlobalId(about, pick(world.ids)));
  if (plain.name === "Boolean") return String(happens(0.5));
  if (plain.name === "Int") return String(pick([0, 1, 2, 5]));
  // Floats are taken for times: now, or a day before or after.
  if (plain.name === "Float") return String(world.now + pick([-86_400, 0, 86_400]));
  if (name === "orderBy") return JSON.stringify(pick(sortable(about)));
  return JSON.stringify(pick(orders ? ["asc", "DESC"] : ["a", "en", ""]));
}

/**
 * Required inputs are always written, others in about 4 of 10 cases. With none left the text is
 * empty, and `field` then omits the parentheses, since GraphQL doesn't allow empty ones.
 */
const inputs = (world: World, given: readonly Input[], about: string, orders = false): string =>
  given
    .filter(({ type }) => isNonNullType(type) || world.chance.happens(0.4))
    .map((input) => `${input.name}: ${inputValue(world, input, about, orders)}`)
    .join(", ");

/**
 * A field that leads to objects needs a relation in the mapping. Any other counts as answered
 * unless it is marked `onServer`, even when the mapping doesn't mention it.
 */
function isAnswered(type: GraphQLObjectType, name: string): boolean {
  const source = typeMappings[type.name]?.fields[name];
  const leadsOn = isObjectType(getNamedType(type.getFields()[name]!.type));
  return leadsOn ? source?.kind === "relation" : source !== onServer;
}

function field(world: World, type: GraphQLObjectType, name: string, level: number): string {
  const { args, type: fieldType } = type.getFields()[name]!;
  const inner = getNamedType(fieldType);
  const given = inputs(world, args, inner.name);
  const alias = world.chance.happens(0.1) ? `other_${name}: ` : "";
  return `${alias}${name}${given && `(${given})`} ${isObjectType(inner) ? selection(world, inner, level + 1) : ""}`;
}

export function selection(world: World, type: GraphQLObjectType, level = 1): string {
  // With `levels` 2, rows of the root field (level 1) may lead to others, and those at level 2
  // select only plain fields.
  const names = Object.entries(type.getFields()).flatMap(([name, { type: fieldType }]) =>
    isAnswered(type, name) &&
    world.chance.happens(level > 3 ? 0.3 : 0.5) &&
    (level < world.levels || !isObjectType(getNamedType(fieldType)))
      ? name
      : [],
  );
  // `__typename` keeps the braces from being empty when chance picks no field.
  return `{ __typename ${names.map((name) => field(world, type, name, level)).join(" ")} }`;
}

/** Selects each field of the type once, and of the rows that it leads to only their type. */
export const wholeSelection = (type: GraphQLObjectType): string => {
  const names = Object.entries(type.getFields()).flatMap(([name, { type: fieldType }]) =>
    isAnswered(type, name) ? `${name} ${isObjectType(getNamedType(fieldType)) ? "{ __typename }" : ""}` : [],
  );
  return `{ ${names.join(" ")} }`;
};

/**
 * Level 0 makes the root field's own selection level 1. The name must be a field of Query.
 */
export const rootOperation = (world: World, name: string): string =>
  `query Random { ${field(world, getSchema().getQueryType()!, name, 0)} }`;
