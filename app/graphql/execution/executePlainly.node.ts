import { execute, parse } from "graphql";
import { dbManager } from "../../database";
import type { RequestContext } from "./mapping";
import { type PlainContext, resolvePlainly, typeOfNode } from "./plainResolver";
import { getSchema } from "./schema";

/** What the open location answers to an operation, found the slow way. */
export const executePlainly = async (
  text: string,
  variableValues: Record<string, unknown>,
  context: RequestContext,
) => {
  const contextValue: PlainContext = {
    ...context,
    query: (statement) => dbManager.runReadQuery(statement.text, statement.values),
  };
  return execute({
    schema: getSchema(),
    document: parse(text),
    variableValues,
    contextValue,
    typeResolver: typeOfNode,
    fieldResolver: resolvePlainly,
  });
};
