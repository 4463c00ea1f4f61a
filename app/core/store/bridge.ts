import type { Action } from "redux";
import type { State } from "./state";

/**
 * The store for code that is neither a component nor a saga. The shell connects it when it creates the store;
 * what is asked before then waits.
 */
interface StoreConnection {
  getState(): unknown;
  dispatch(action: Action): unknown;
  /** Runs the listener after the store has handled an action. Gives the function that ends it. */
  onAction(listener: (action: Action) => void): () => void;
}

let store: StoreConnection | null = null;
const waiting: (() => void)[] = [];

export const connectStore = (connection: StoreConnection): void => {
  store = connection;
  for (const run of waiting.splice(0)) run();
};

/** At once when the store is there, so that a `takeAction` hears the very next dispatch. */
const withStore = <Result>(ask: (store: StoreConnection) => Result | Promise<Result>): Promise<Result> =>
  new Promise((resolve) => {
    const run = () => store && resolve(ask(store));
    if (store) run();
    else waiting.push(run);
  });

/** Without a selector: the whole state. */
export function getState(): Promise<State>;
export function getState<Result, Args extends readonly unknown[]>(
  selector: (state: State, ...args: Args) => Result,
  ...args: Args
): Promise<Result>;
export function getState(
  selector: (state: State, ...args: readonly unknown[]) => unknown = (state) => state,
  ...args: readonly unknown[]
): Promise<unknown> {
  return withStore((connection) => selector(connection.getState() as State, ...args));
}

export const dispatchAction = (action: Action): Promise<void> =>
  withStore((connection) => void connection.dispatch(action));

/** Resolves with the creator's next action. Take first, then dispatch what leads to it. */
export const takeAction = ({ type }: { readonly type: string }): Promise<Action> =>
  withStore(
    (connection) =>
      new Promise<Action>((resolve) => {
        const stop = connection.onAction((action) => {
          if (action.type !== type) return;
          stop();
          resolve(action);
        });
      }),
  );
