import { execute, GraphQLError, type GraphQLFieldResolver } from "graphql";
import { mutations } from ".";
import { newId } from "../../core/uuid";
import { type LocalResult, withoutInput } from "../execution/answer";
import { globalIdOf } from "../execution/ids";
import { namedOrNull } from "../execution/leaves";
import type { FieldMapping, RequestContext, Value } from "../execution/mapping";
import type { Operation } from "../execution/operation";
import { getSchema } from "../execution/schema";
import { typeMappings } from "../types";

type Source = Readonly<Record<string, Value | object | undefined>>;

/** A field's value from a payload, whose objects name their fields as the schema does or are rows of the database. */
function valueOf(source: Source, field: FieldMapping | undefined, fieldName: string): unknown {
  const isStored = field?.kind === "column" && (field.column === fieldName || !(fieldName in source));
  if (!isStored) return source[fieldName];
  const value = source[field.column];
  const isObject = typeof value === "object" && value !== null;
  return value === undefined || isObject || !field.read ? value : field.read(value);
}

const resolveField: GraphQLFieldResolver<Source, RequestContext> = (source, args, context, info) => {
  const { fieldName, parentType, returnType, schema } = info;
  if (parentType === schema.getMutationType()) {
    const mutate = mutations[fieldName];
    if (!mutate) throw new GraphQLError(`Only the server carries out "${fieldName}"`);
    return mutate(args as { readonly input: never }, context, info);
  }
  const mapping = typeMappings[parentType.name];
  // Objects without a row get an id of their own, or screens would take them all for one record.
  if (fieldName === "id" && mapping && !mapping.rawId)
    return globalIdOf(parentType.name, typeof source.id === "string" ? source.id : newId());
  return namedOrNull(returnType, valueOf(source, mapping?.fields[fieldName], fieldName));
};

export async function runMutation(
  { document, definition }: Operation,
  variableValues: Readonly<Record<string, unknown>>,
  contextValue: RequestContext,
): Promise<LocalResult> {
  const { data, errors } = await execute({
    schema: getSchema(),
    document,
    operationName: definition.name?.value,
    variableValues,
    contextValue,
    fieldResolver: resolveField,
  });
  const failures = errors?.map(({ message, path }) => ({
    message: withoutInput(message),
    path: path && [...path],
  }));
  if (data) return failures ? { data, errors: failures } : { data };
  return { errors: failures ?? [{ message: "The operation gave no answer" }] };
}
