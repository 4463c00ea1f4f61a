import type { GraphQLTaggedNode, OperationType } from "relay-runtime";
import {
  type GivenVariables,
  type Query,
  type QueryOptions,
  type RefreshableQuery,
  useQuery,
} from "./useQuery";
import { useReadAgain } from "./useReadAgain";

/** No `tables` here: an answer of the device names those that it was read from. */
interface LocalOptions extends QueryOptions {
  readonly online?: false;
  readonly tables?: undefined;
}

interface OnlineOptions extends QueryOptions {
  readonly online: boolean;
  /** The server is asked again when synchronisation brings changed rows of these tables. */
  readonly tables: readonly string[];
}

/** A query that runs again when rows that it reads have changed, whoever changed them. */
export const useLiveQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  variables: GivenVariables<Operation>,
  { tables, ...options }: LocalOptions | OnlineOptions = {},
): RefreshableQuery<Operation["response"]> => useQuery<Operation>(query, variables, options, { tables });

/** Asks the server again at intervals, for data whose changes nobody reports. */
export const usePollingQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  variables: GivenVariables<Operation>,
  { intervalSeconds = 300, ...options }: QueryOptions & { readonly intervalSeconds?: number } = {},
): Query<Operation["response"]> => {
  const result = useQuery<Operation>(query, variables, options);
  useReadAgain(result, intervalSeconds);
  return result;
};
