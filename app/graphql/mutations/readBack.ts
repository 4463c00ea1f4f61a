import { GraphQLError } from "graphql";
import { executeLocal } from "../execution";

/**
 * For payloads that hold what a query would find: asks the schema once the mutation has written. Nobody is signed in
 * for it, so it sees what everybody may see.
 */
export async function readBack(
  text: string,
  variables: Readonly<Record<string, unknown>>,
): Promise<Readonly<Record<string, unknown>>> {
  const { data, errors } = await executeLocal({ text, variables, context: { personId: null } });
  if (!data || errors) throw new GraphQLError(errors?.[0]?.message ?? "What was written could not be read");
  return data;
}
