/*
 * Joins a store to the history and to the bridge. A move in the history becomes a locationChanged
 * action, and the bridge lets code without a reference to the store read, dispatch and listen.
 * Both are connected before the store is returned, so tasks started afterwards find them ready.
 */
import type { Action, Middleware } from "redux";
import { connectStore } from "../../core/store/bridge";
import { type DynamicStore, type ReducerMap, createDynamicStore } from "../../core/store/dynamicStore";
import { createListeners } from "../../platform/listeners";
import type { History } from "../../router/history";
import { locationChanged, routerMiddleware } from "../../router/state";

interface Settings {
  readonly reducers: ReducerMap;
  readonly middleware?: readonly Middleware[];
  readonly onUncaughtError: (error: Error, info: { readonly sagaStack: string }) => void;
}

/** Creates a store that knows the routes and can be used by code outside of it. It runs no tasks yet. */
export const createStore = (
  history: History,
  { reducers, middleware = [], onUncaughtError }: Settings,
): DynamicStore => {
  const actions = createListeners<Action>();
  const tellListeners: Middleware = () => (next) => (action) => {
    // The reducers go first, so a listener that reads the state finds this action already in it.
    const result = next(action);
    actions.tell(action as Action);
    return result;
  };
  const store = createDynamicStore({
    reducers,
    middleware: [routerMiddleware(history), tellListeners, ...middleware],
    onUncaughtError,
  });
  history.listen((location, kind) => void store.dispatch(locationChanged(location, kind)));
  connectStore({
    getState: () => store.getState(),
    dispatch: (action) => store.dispatch(action),
    onAction: actions.add,
  });
  return store;
};
