import {
  useContext,
  useEffect,
  useEffectEvent,
  useInsertionEffect,
  useMemo,
  useSyncExternalStore,
} from "react";
import { useSelector } from "react-redux";
import {
  type ConcreteRequest,
  createOperationDescriptor,
  getRequest,
  type GraphQLTaggedNode,
  type OperationType,
} from "relay-runtime";
import { newUuid } from "../../core/uuid";
import { isUnanswered } from "../../http/isUnanswered";
import { selectIsDeviceOnline } from "../../state/syncInfo";
import { getCurrentModeInput } from "./currentMode";
import { EnvironmentContext } from "./EnvironmentContext";
import { nameEnvironment } from "./environments";
import { isOnlineOperation } from "./networkOnline";
import { useOwner } from "./owner";
import { type Following, observeQuery, type QueryObserver, type QueryResult } from "./queryObserver";
import { useNextTry } from "./useNextTry";

export interface QueryOptions {
  /** Asks the server. An operation with "_online_" in its name does so anyway. */
  readonly online?: boolean;
  /** Doesn't ask while this holds, for example until somebody is signed in. */
  readonly skip?: boolean;
}

export interface Query<Data> extends QueryResult<Data> {
  /** There is no connection, or nobody answered the request. The query runs again until there is an answer. */
  readonly offline: boolean;
  readonly retry: () => void;
}

export type RefreshableQuery<Data> = Query<Data> & Pick<QueryObserver<Data>, "refresh">;

type FilledIn = "mode" | "settingsFilter";

/** The current location fills the variables that name it, where a query declares them. */
export type GivenVariables<Operation extends OperationType> = Omit<Operation["variables"], FilledIn> &
  Partial<Pick<Operation["variables"], FilledIn & keyof Operation["variables"]>>;

const idle: QueryObserver<never> = {
  keep: () => () => {},
  subscribe: () => () => {},
  getResult: () => nothing,
  retry: () => {},
  refresh: () => {},
};
const nothing: QueryResult<never> = { data: null, loading: false, error: null };

/** Follows no tables: synchronisation brings none of what only the server has. */
const SERVER_ALONE = { tables: [] };

/**
 * Runs a query while its component is mounted, and again when its variables or the signed-in person change. One to the server
 * runs again when people have saved something there, through `useSave`, and when the connection is back: `QueryState`
 * says that there is none, no screen asks by itself.
 *
 * `data` being empty says nothing about the location until `loading` and `error` are clear. `following` is for
 * `useLiveQuery`, and null for whoever asks again himself.
 */
export const useQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  variables: GivenVariables<Operation>,
  { online = false, skip = false }: QueryOptions = {},
  following?: Pick<Following, "tables"> | null,
): RefreshableQuery<Operation["response"]> => {
  const environments = useContext(EnvironmentContext);
  const environment = environments[nameEnvironment(getRequest(query), online)];
  const personId = useOwner();
  const asksServer = online || isOnlineOperation(getRequest(query).params.name);
  const followed = following === undefined && asksServer ? SERVER_ALONE : following;
  // As text, since callers build the variables anew for each render.
  const given = JSON.stringify([withCurrentMode(getRequest(query), variables), followed]);

  const observer = useMemo(() => {
    if (skip) return idle;
    const [asked, tables] = JSON.parse(given);
    // Relay takes equal requests for the same one, but each observer keeps the records of its own.
    const answersFor = { metadata: { personId, observerId: newUuid() } };
    return observeQuery<Operation>(
      environment,
      createOperationDescriptor(getRequest(query), asked, answersFor),
      tables && { ...tables, online: asksServer },
    );
  }, [environment, query, given, asksServer, skip, personId]);

  // The only effect that goes on while a screen is out of sight.
  useInsertionEffect(observer.keep, [observer]);
  const result = useSyncExternalStore(observer.subscribe, observer.getResult);
  const isConnected = useSelector(selectIsDeviceOnline);
  const hadNoAnswer = !result.loading && isUnanswered(result.error);
  // Known to be offline at once, before a request has failed.
  const offline = hadNoAnswer || (asksServer && !skip && !isConnected);
  useNextTry(observer.refresh, result);
  const onConnected = useEffectEvent(() => {
    if (offline) observer.retry();
  });
  useEffect(() => {
    if (isConnected) onConnected();
  }, [isConnected]);

  return useMemo(() => {
    const { retry, refresh } = observer;
    return { ...result, offline, retry, refresh };
  }, [result, offline, observer]);
};

/** Fills in the location for operations that ask for it. */
export const withCurrentMode = (request: ConcreteRequest, variables: object): object => {
  const mode = getCurrentModeInput();
  const declared = request.operation.argumentDefinitions.map(({ name }) => name);
  const filledIn = ["mode", "settingsFilter"].filter((name) => declared.includes(name));
  return { ...Object.fromEntries(filledIn.map((name) => [name, mode])), ...variables };
};
