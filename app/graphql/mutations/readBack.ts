import { GraphQLError } from "graphql";
import { getRequest, type GraphQLTaggedNode } from "relay-runtime";
import { findOperation } from "../execution/operation";
import { runQuery } from "../execution/runQuery";

/**
 * Answers a query after the mutation has written, for payloads that hold what a query would find. It asks as nobody
 * signed in, so it sees what everybody may see.
 */
export async function readBack(
  query: GraphQLTaggedNode,
  variables: Readonly<Record<string, unknown>>,
): Promise<Readonly<Record<string, unknown>>> {
  const { text } = getRequest(query).params;
  const nobody = { personId: null, deviceId: null, locationId: null };
  const { data, errors } = await runQuery(findOperation(text ?? ""), variables, nobody);
  if (!data || errors) throw new GraphQLError(errors?.[0]?.message ?? "What was written could not be read");
  return data;
}
