import { buildSchema, isEnumType } from "graphql";
import { expect, test } from "vitest";
import { schemaText } from "../schema/text";
import { enums } from "./enums";

test("the database has a value for each name of an enumeration, and for no other", () => {
  const schema = buildSchema(schemaText);
  const stored = Object.entries(enums).map(([name, values]) => [name, Object.keys(values).toSorted()]);
  const declared = Object.keys(enums).map((name) => {
    const type = schema.getType(name);
    return [
      name,
      isEnumType(type)
        ? type
            .getValues()
            .map((value) => value.name)
            .toSorted()
        : null,
    ];
  });
  expect(stored).toEqual(declared);
});
