// Writes the folders named `__generated__`: Relay's artifacts, and the types of the schema's inputs and arguments.
// Every script that needs them runs this first.
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import {
  buildSchema,
  isEnumType,
  isInputObjectType,
  isListType,
  isNonNullType,
  isObjectType,
  isScalarType,
} from "graphql";
import { fail, root, run } from "./tools.mjs";

const SCHEMA = join(root, "app/graphql/schema");
/** This can't be a .ts file: Relay's compiler removes those that aren't its own from these folders. */
const INPUTS = join(SCHEMA, "__generated__/inputs.mts");

const SCALARS = { ID: "string", String: "string", Int: "number", Float: "number", Boolean: "boolean" };

const present = (type) => {
  if (isListType(type)) return `readonly (${typeOf(type.ofType)})[]`;
  return isScalarType(type) ? (SCALARS[type.name] ?? "unknown") : type.name;
};
const typeOf = (type) => (isNonNullType(type) ? present(type.ofType) : `${present(type)} | null`);

/**
 * No field is optional, even if operations may leave it out. So the type check finds code that reads a field that the
 * schema lacks.
 */
const shapeOf = (fields) => {
  const lines = fields.map(({ name, type }) => {
    const absent = isNonNullType(type) ? "" : " | undefined";
    return `  readonly ${name}: ${typeOf(type)}${absent};\n`;
  });
  return `{\n${lines.join("")}}`;
};

function writeInputTypes() {
  const areas = readdirSync(SCHEMA).filter((name) => name.endsWith(".graphql"));
  const schema = buildSchema(areas.map((name) => readFileSync(join(SCHEMA, name), "utf8")).join("\n"));
  const types = Object.values(schema.getTypeMap()).filter(({ name }) => !name.startsWith("__"));
  const text = [
    'import type { StoredValue } from "../../types/enums";',
    ...types.filter(isEnumType).map((type) => {
      const names = type.getValues().map(({ name }) => `"${name}"`);
      return `export type ${type.name} = StoredValue<"${type.name}", ${names.join(" | ")}>;`;
    }),
    ...types
      .filter(isInputObjectType)
      .map((type) => `export interface ${type.name} ${shapeOf(Object.values(type.getFields()))}`),
    "/** The arguments of each field of the schema, by the name of its type. */",
    "export interface Arguments {",
    ...types.filter(isObjectType).map((type) => {
      const fields = Object.values(type.getFields()).map(({ name, args }) => `${name}: ${shapeOf(args)};`);
      return `${type.name}: {\n${fields.join("\n")}\n};`;
    }),
    "}\n",
  ].join("\n");
  mkdirSync(dirname(INPUTS), { recursive: true });
  if (!existsSync(INPUTS) || readFileSync(INPUTS, "utf8") !== text) writeFileSync(INPUTS, text);
}

try {
  await run("relay-compiler", []);
  writeInputTypes();
} catch (error) {
  fail(error);
}
