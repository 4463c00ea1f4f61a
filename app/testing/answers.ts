import {
  buildSchema,
  defaultFieldResolver,
  execute,
  type GraphQLFieldResolver,
  parse,
  validate,
} from "graphql";
import { refuseFieldsOfDevices } from "../../server/graphql/onDevice";
import type { LocalOperation, LocalResult } from "../graphql/execution";
import { schemaText } from "../graphql/schema/text";

export type Fields = Readonly<Record<string, unknown>>;

const schema = buildSchema(schemaText);

const madeUpIds = new WeakMap<object, string>();
let count = 0;

/** Makes up an id for a record without one: Relay needs them, but few tests do. */
const madeUpIdOf = (record: object): string => {
  const id = madeUpIds.get(record) ?? `made up ${(count += 1)}`;
  madeUpIds.set(record, id);
  return id;
};

/** Mutations get what the person has seen with their input, as on our own server. */
const resolveField: GraphQLFieldResolver<object, unknown> = (record, args, seen, info) => {
  const given = "input" in args && seen ? { input: { ...args.input, ...seen } } : args;
  return (
    defaultFieldResolver(record, given, seen, info) ?? (info.fieldName === "id" ? madeUpIdOf(record) : null)
  );
};

/**
 * Answers an operation with what the test gives for its root fields: a value, or a function of the field's arguments.
 * Fields that are not given are null, and a function that throws gives an error, as the device or a server does.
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
    contextValue: variables?.seen,
    fieldResolver: resolveField,
  });
  return { data, errors } as LocalResult;
};

/** Answers as a server, which refuses what only devices know. */
export const answerOnline = async (operation: Omit<LocalOperation, "context">, rootValue: Fields) => {
  const errors = validate(schema, parse(operation.text), [refuseFieldsOfDevices]);
  return errors.length > 0 ? { data: null, errors } : answer(operation, rootValue);
};

/** An answer for a field or a mutation that fails. */
export const failing = (message: string) => async (): Promise<never> => {
  throw new Error(message);
};

/** A list in the form of a server's pages, all on one page. */
export const connectionOf = <Node extends object>(...nodes: readonly Node[]) => ({
  edges: nodes.map((node) => ({ node, cursor: "" })),
});
