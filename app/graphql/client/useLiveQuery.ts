import { useEffect, useEffectEvent } from "react";
import { useSelector } from "react-redux";
import { getRequest, type GraphQLTaggedNode, type OperationType } from "relay-runtime";
import type { State } from "../../core/store/state";
import { clock } from "../../platform/clock";
import { syncInfoSelector } from "../../state/syncInfo";
import { isOnlineOperation } from "./networkOnline";
import { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";
import { type GivenVariables, type Query, type QueryOptions, useQuery } from "./useQuery";

const selectDownloadQueueEmptied = (state: State) => syncInfoSelector(state).fileDownloadQueueEmptied;

/**
 * A query that runs again when synchronisation changed one of its tables, or brought the last of the files that
 * it may show.
 */
export const useLiveQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  variables: GivenVariables<Operation>,
  tables: readonly string[],
  options: QueryOptions = {},
): Query<Operation["response"]> => {
  const result = useQuery<Operation>(query, variables, options);
  const refresh = useEffectEvent(() => {
    if (!result.loading) result.retry();
  });

  const { name } = getRequest(query).params;
  const isOnline = options.online || isOnlineOperation(name);
  const tableNames = tables.join();
  useEffect(
    () => SyncSubscriptionRegistry.subscribe(name, tableNames.split(","), () => refresh(), isOnline),
    [name, tableNames, isOnline],
  );

  const queueEmptied = useSelector(selectDownloadQueueEmptied);
  // The first run is the query's own: it is loading then.
  useEffect(() => refresh(), [queueEmptied]);

  return result;
};

/** For data of the server that nobody reports changes of. */
export const usePollingQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  variables: GivenVariables<Operation>,
  { intervalSeconds = 300, ...options }: QueryOptions & { readonly intervalSeconds?: number } = {},
): Query<Operation["response"]> => {
  const result = useQuery<Operation>(query, variables, options);
  const refresh = useEffectEvent(() => result.retry());
  useEffect(() => {
    const timer = clock.setInterval(() => refresh(), intervalSeconds * 1000);
    return () => clock.clearInterval(timer);
  }, [intervalSeconds]);
  return result;
};
