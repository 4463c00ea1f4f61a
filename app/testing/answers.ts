import { buildSchema, defaultFieldResolver, execute, type GraphQLFieldResolver, parse } from "graphql";
import type { LocalOperation, LocalResult } from "../graphql/execution";
import { schemaText } from "../graphql/schema/text";

export type Fields = Readonly<Record<string, unknown>>;

const schema = buildSchema(schemaText);

const madeUpIds = new WeakMap<object, string>();
let count = 0;

/** Records need an id, and few tests a certain one. */
const madeUpIdOf = (record: object): string => {
  const id = madeUpIds.get(record) ?? `made up ${(count += 1)}`;
  madeUpIds.set(record, id);
  return id;
};

const resolveField: GraphQLFieldResolver<object, unknown> = (record, ...rest) => {
  const [, , { fieldName }] = rest;
  return defaultFieldResolver(record, ...rest) ?? (fieldName === "id" ? madeUpIdOf(record) : null);
};

/**
 * Answers an operation with what a test gives for its root fields: a value, or a function of the field's arguments.
 * What is not given is null, and what throws comes as an error, as from the device or a server.
 */
export const answer = async (
  { text, operationName, variables }: Omit<LocalOperation, "context">,
  rootValue: Fields,
): Promise<LocalResult> => {
  const document = parse(text);
  const { data, errors } = await execute({
    schema,
    document,
    rootValue,
    operationName,
    variableValues: variables,
    fieldResolver: resolveField,
  });
  return { data, errors } as LocalResult;
};

/** Gives for a field, or for a write, that it failed. */
export const failing = (message: string) => async (): Promise<never> => {
  throw new Error(message);
};

/** A list that the server gives in pages, which here has one. */
export const connectionOf = <Node extends object>(...nodes: readonly Node[]) => ({
  edges: nodes.map((node) => ({ node, cursor: "" })),
});
