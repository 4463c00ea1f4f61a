import { buildSchema, parse, print, printSchema, visit } from "graphql";
import { expect, test } from "vitest";
import { reachedSchema } from "../../../vite/schema";
import { schemaText } from "../schema/text";
import { getSchema } from "./schema";

test("the types that are made one by one are those that the library makes of the whole text", () => {
  const withoutDescriptions = visit(parse(schemaText), {
    StringValue: (_node, key) => (key === "description" ? null : undefined),
  });
  expect(printSchema(getSchema())).toBe(printSchema(buildSchema(print(withoutDescriptions))));
});

const SCHEMA = `
  interface Node { id: ID! }
  type Query { node(id: ID!): Node people(filter: Filter, limit: Int = 5, order: Order): [Person!] prices: [Price!] }
  type Person implements Node { id: ID! name: String mood: Mood friends(first: Int): [Person!] salary: Price }
  type Price { cents: Int }
  type Dish implements Node { id: ID! title: String price: Price }
  enum Mood { GOOD BAD }
  input Filter { name: String and: [Filter!] since: Date }
  input Order { by: String }
  scalar Date
`;
const REACHED = `
  interface Node { id: ID! }
  type Query { node(id: ID!): Node people(filter: Filter, limit: Int = 5): [Person!] }
  type Person implements Node { id: ID! mood: Mood friends: [Person!] }
  type Dish implements Node { id: ID! title: String }
  enum Mood { GOOD BAD }
  input Filter { name: String and: [Filter!] since: Date }
  scalar Date
`;

test("the device is given the types that its own operations reach, and no others", () => {
  const operations = [
    "query ($filter: Filter) { people(filter: $filter) { mood friends { __typename } } }",
    "query { node(id: 1) { id ... on Dish { title } } }",
  ];
  const left = reachedSchema(SCHEMA, operations);
  expect(print(parse(left))).toBe(print(parse(REACHED)));
  expect(() => reachedSchema(SCHEMA, ["{ people { age } }"])).toThrow("age");
});
