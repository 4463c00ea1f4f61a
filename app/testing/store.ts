import type { Action, Middleware } from "redux";
import type { Saga } from "redux-saga";
import { all, call } from "typed-redux-saga";
import { RESTARTED } from "../core/async/restartable";
import { onEntry } from "../core/logging/entries";
import type { DynamicStore, ReducerMap } from "../core/store/dynamicStore";
import type { Tasks } from "../core/store/moduleTasks";
import type { State } from "../core/store/state";
import { createHistory, type History } from "../router/history";
import { createStore } from "../shell/store/createStore";

export interface TestStore extends DynamicStore {
  readonly state: State;
  readonly history: History;
  /** All actions so far. */
  readonly actions: readonly Action[];
  /** Errors of tasks for which nobody waits, including those that were started again. */
  readonly errors: unknown[];
}

/** A store like the application's, with these slices and no tasks. */
export const openStore = (reducers: ReducerMap, ...middleware: readonly Middleware[]): TestStore => {
  const actions: Action[] = [];
  const errors: unknown[] = [];
  onEntry(({ signature, fields }) => {
    if (signature === RESTARTED) errors.push(fields);
  });
  const note: Middleware = () => (next) => (action) => {
    const result = next(action);
    actions.push(action as Action);
    return result;
  };
  const history = createHistory();
  const store = createStore(history, {
    reducers,
    middleware: [...middleware, note],
    onUncaughtError: (error) => void errors.push(error),
  });
  return {
    ...store,
    history,
    actions,
    errors,
    get state() {
      return store.getState();
    },
  };
};

/** Runs an area's tasks as one, which fails with the first of them. */
export const together = (tasks: Tasks): Saga =>
  function* () {
    yield* all(Object.values(tasks).map((task) => call(task)));
  };
