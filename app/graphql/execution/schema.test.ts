/*
 * Prints the schema made type by type and the library's own, and expects equal text.
 */
import { buildSchema, parse, print, printSchema, visit } from "graphql";
import { expect, test } from "vitest";
import { schemaText } from "../schema/text";
import { getSchema } from "./schema";

test("the types that are made one by one are those that the library makes of the whole text", () => {
  // For `visit`, null deletes a node and undefined keeps it, so strings in default values stay.
  const withoutNotes = visit(parse(schemaText), {
    StringValue: (_node, key) => (key === "description" ? null : undefined),
    Directive: () => null,
    DirectiveDefinition: () => null,
  });
  expect(printSchema(getSchema())).toBe(printSchema(buildSchema(print(withoutNotes))));
});
