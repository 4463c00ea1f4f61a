import { buildASTSchema, type GraphQLSchema, isEnumType, parse } from "graphql";
import { schemaText } from "../schema/text";
import { enums } from "../types/enums";

const storedValues: Readonly<Record<string, Readonly<Record<string, string | number>>>> = enums;

function build(): GraphQLSchema {
  // The text ships with the application and a test validates it, so starting need not.
  const schema = buildASTSchema(parse(schemaText, { noLocation: true }), {
    assumeValidSDL: true,
    assumeValid: true,
  });
  for (const [name, values] of Object.entries(storedValues)) {
    const type = schema.getType(name);
    if (!isEnumType(type)) throw new Error(`The schema has no enumeration ${name}`);
    for (const value of type.getValues()) value.value = values[value.name];
  }
  return schema;
}

const schema = build();
export const getSchema = (): GraphQLSchema => schema;
