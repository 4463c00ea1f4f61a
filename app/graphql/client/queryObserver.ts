import type { GraphQLResponse, IEnvironment, OperationDescriptor, OperationType } from "relay-runtime";
import { getContextInfo, subscribe } from "../../core/context";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { isUnanswered } from "../../http/isUnanswered";
import type { Reading } from "../execution/answer";
import { dropFormerRecords, keepFormerRecords } from "./formerRecords";
import { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";

export interface QueryResult<Data> {
  /** Null until the first answer. When a later request fails, the earlier data stay. */
  readonly data: Data | null;
  /** False while the query runs again only because its rows have changed. */
  readonly loading: boolean;
  /** Why the last request failed, or null. Part of its data can be there all the same. */
  readonly error: unknown;
}

export interface QueryObserver<Data> {
  /**
   * Called for as long as the component exists, also out of sight. When it comes back, it finds what it showed, whatever
   * has become of the records meanwhile.
   */
  readonly keep: () => () => void;
  /** Runs the query while somebody listens, and reports whatever changes its records afterwards. */
  readonly subscribe: (listener: () => void) => () => void;
  readonly getResult: () => QueryResult<Data>;
  readonly retry: () => void;
  /**
   * Runs the query again without a sign of it, for newer data. A running request ends before the next one begins: where
   * rows change all the time, nothing would ever show otherwise, and a line that stalls would fill with requests.
   */
  readonly refresh: () => void;
}

/**
 * Has the query run again when rows of its tables have changed. One to the server also does after people saved there.
 */
export interface Following {
  readonly online: boolean;
  /** The tables to follow. By default those that the last answer was read from. */
  readonly tables?: readonly string[];
}

interface Disposable {
  dispose(): void;
}

/** Requests whose last answer had errors. Its empty fields may be failed ones, so no later screen begins with it. */
const incomplete = new Set<string>();

export const observeQuery = <Query extends OperationType>(
  environment: IEnvironment,
  operation: OperationDescriptor,
  following?: Following,
): QueryObserver<Query["response"]> => {
  type Data = Query["response"];
  const listeners = new Set<() => void>();
  let held: Disposable[] = [];
  let request: { unsubscribe(): void } | undefined;
  let isKept = false;
  let followsRecords = false;
  let stopFollowing = () => {};
  let tables = following?.tables ?? null;
  /** Rows have changed since the latest request began to read them. */
  let isOutdated = false;
  const ownerId = operation.request.cacheConfig?.metadata?.personId;
  /** Its place is out of sight until its person is back. Others may get another answer, also into the same records. */
  const isAway = () => ownerId !== undefined && getContextInfo().personId !== ownerId;

  const read = () => environment.lookup(operation.fragment);
  // A query that an earlier screen has read shows its data at once, until the new answer is there. While its person is
  // away, others have read them.
  const { identifier } = operation.request;
  const checkIsKept = () =>
    !incomplete.has(identifier) && environment.check(operation).status === "available";
  let result: QueryResult<Data> = {
    data: !isAway() && checkIsKept() ? (read().data as Data) : null,
    loading: true,
    error: null,
  };

  const report = (changes: Partial<QueryResult<Data>>) => {
    result = { ...result, ...changes };
    for (const listener of listeners) listener();
  };

  /** From the first answer on, the record store reports each change, that of a new answer too. */
  const followRecords = () => {
    if (followsRecords) return;
    followsRecords = true;
    const snapshot = read();
    held.push(
      environment.subscribe(snapshot, ({ data, isMissingData }) => {
        // Another query has brought a record of which it asked for less.
        if (isMissingData) refresh();
        else report({ data: data as Data });
      }),
    );
    // Keeps the old object for equal data, so that the screen isn't drawn again.
    if (!isDeepEqual(snapshot.data, result.data)) result = { ...result, data: snapshot.data as Data };
  };

  const refresh = () => {
    if (request) isOutdated = true;
    else if (listeners.size > 0) run();
  };

  const run = () => {
    request?.unsubscribe();
    request = undefined;
    isOutdated = isAway();
    if (isOutdated) return;
    stopFollowing();
    if (following) {
      const { name } = operation.request.node.params;
      stopFollowing = SyncSubscriptionRegistry.subscribe(name, () => tables, refresh, following.online);
    }
    let error: unknown = null;
    request = environment.execute({ operation }).subscribe({
      next: (response) => {
        error = firstError(response);
        if (error === null) incomplete.delete(identifier);
        else incomplete.add(identifier);
        tables = following?.tables ?? tablesOf(response);
        dropFormerRecords(operation);
      },
      error: end,
      complete: () => {
        followRecords();
        end(error);
      },
    });
  };

  const end = (error: unknown) => {
    request = undefined;
    if (result.loading || error !== result.error) report({ loading: false, error });
    // Where nobody answers, `useQuery` asks again after a pause. Otherwise requests that hang would keep the line busy for ever.
    if (isOutdated && listeners.size > 0 && !isUnanswered(error)) run();
  };

  const start = () => {
    held.push(environment.retain(operation), {
      dispose: subscribe(() => {
        if (isAway()) isOutdated = true;
        else if (isOutdated && !request) run();
      }),
    });
    // While nobody listened, the store may have dropped records.
    if (result.data !== null && checkIsKept()) followRecords();
    run();
  };

  const stop = () => {
    request?.unsubscribe();
    stopFollowing();
    // After a sign-out another observer takes its place, while its data may stay on a screen that waits.
    if (result.data !== null && (isKept || isAway())) keepFormerRecords(environment, operation);
    for (const hold of held) hold.dispose();
    held = [];
    followsRecords = false;
    result = { ...result, loading: true };
  };

  return {
    keep: () => {
      isKept = true;
      return () => void (isKept = false);
    },
    subscribe(listener) {
      listeners.add(listener);
      if (listeners.size === 1) start();
      return () => {
        listeners.delete(listener);
        if (listeners.size === 0) stop();
      };
    },
    getResult: () => result,
    refresh,
    retry: () => {
      if (listeners.size === 0) return;
      if (!result.loading) report({ loading: true });
      run();
    },
  };
};

const firstError = (response: GraphQLResponse): unknown => {
  const payloads = Array.isArray(response) ? response : [response];
  return payloads.find(({ errors }) => errors?.length)?.errors?.[0] ?? null;
};

const tablesOf = (response: GraphQLResponse): readonly string[] | null =>
  "extensions" in response ? ((response.extensions as Reading | undefined)?.tables ?? null) : null;
