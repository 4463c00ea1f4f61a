import { fetchQuery, type GraphQLTaggedNode, type IEnvironment, type OperationType } from "relay-runtime";

/** Runs the query once, without following it. Rejects when the request fails. */
export const fetchQueryData = async <Operation extends OperationType>(
  environment: IEnvironment,
  query: GraphQLTaggedNode,
  variables: Operation["variables"],
): Promise<Operation["response"] | undefined> =>
  fetchQuery<Operation>(environment, query, variables).toPromise();
