import type { GraphQLResponse, IEnvironment, OperationDescriptor, OperationType } from "relay-runtime";

export interface QueryResult<Data> {
  /** Null until the first answer. A later failure leaves what is there. */
  readonly data: Data | null;
  readonly loading: boolean;
  /** Why the last request failed, or null. Part of its data can be there all the same. */
  readonly error: unknown;
}

export interface QueryObserver<Data> {
  /** Runs the query while somebody listens, and reports whatever changes its records afterwards. */
  readonly subscribe: (listener: () => void) => () => void;
  readonly getResult: () => QueryResult<Data>;
  readonly retry: () => void;
}

interface Disposable {
  dispose(): void;
}

export const observeQuery = <Query extends OperationType>(
  environment: IEnvironment,
  operation: OperationDescriptor,
): QueryObserver<Query["response"]> => {
  type Data = Query["response"];
  const listeners = new Set<() => void>();
  let held: Disposable[] = [];
  let request: { unsubscribe(): void } | undefined;
  let followsRecords = false;

  const read = () => environment.lookup(operation.fragment);
  // What an earlier screen has read shows at once, until the new answer is there.
  const isKept = environment.check(operation).status === "available";
  let result: QueryResult<Data> = { data: isKept ? (read().data as Data) : null, loading: true, error: null };

  const report = (changes: Partial<QueryResult<Data>>) => {
    result = { ...result, ...changes };
    for (const listener of listeners) listener();
  };

  /** From the first answer on, the record store reports each change, that of a new answer too. */
  const followRecords = () => {
    if (followsRecords) return;
    followsRecords = true;
    const snapshot = read();
    held.push(environment.subscribe(snapshot, ({ data }) => report({ data: data as Data })));
    result = { ...result, data: snapshot.data as Data };
  };

  const run = () => {
    request?.unsubscribe();
    if (!result.loading) report({ loading: true });
    let error: unknown = null;
    request = environment.execute({ operation }).subscribe({
      next: (response) => (error = firstError(response)),
      error: (failure: unknown) => report({ loading: false, error: failure }),
      complete: () => {
        followRecords();
        report({ loading: false, error });
      },
    });
  };

  const start = () => {
    held.push(environment.retain(operation));
    if (result.data !== null) followRecords();
    run();
  };

  const stop = () => {
    request?.unsubscribe();
    for (const hold of held) hold.dispose();
    held = [];
    followsRecords = false;
    result = { ...result, loading: true };
  };

  return {
    subscribe(listener) {
      listeners.add(listener);
      if (listeners.size === 1) start();
      return () => {
        listeners.delete(listener);
        if (listeners.size === 0) stop();
      };
    },
    getResult: () => result,
    retry: () => {
      if (listeners.size > 0) run();
    },
  };
};

const firstError = (response: GraphQLResponse): unknown => {
  const payloads = Array.isArray(response) ? response : [response];
  return payloads.find(({ errors }) => errors?.length)?.errors?.[0] ?? null;
};
