import type { Action, Middleware } from "redux";
import type { DynamicStore, ReducerMap } from "../core/store/dynamicStore";
import type { State } from "../core/store/state";
import { createHistory, type History } from "../router/history";
import { createStore } from "../shell/store/createStore";

export interface TestStore extends DynamicStore {
  readonly state: State;
  readonly history: History;
  /** All that it has handled. */
  readonly actions: readonly Action[];
  /** Of tasks that nobody waits for. */
  readonly errors: Error[];
}

/** A store as the application has it, with these slices and without tasks of its own. */
export const openStore = (reducers: ReducerMap, ...middleware: readonly Middleware[]): TestStore => {
  const actions: Action[] = [];
  const errors: Error[] = [];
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
