/*
 * Gives tests a store made of this subsystem's reducers and hooks it up to the bridge, so that
 * code which reads state or dispatches through the bridge works on this store. Tasks are started
 * with `run`, and what they dispatch passes a middleware that keeps it in a list. The current
 * route is worked out from that list, without a router.
 */
import type { Action } from "redux";
import type { Saga } from "redux-saga";
import { connectStore } from "../core/store/bridge";
import { createDynamicStore } from "../core/store/dynamicStore";
import { push, startAt } from "../router/state";
import { deviceAuthReducer } from "../state/auth/deviceAuth";
import { personAuthReducer } from "../state/auth/personAuth";
import { storedLocationsReducer } from "../state/auth/storedLocations";
import { startupReducer } from "../state/startup";
import { syncInfoReducer } from "../state/syncInfo";
import { locationAccessReducer } from "./state/locationAccess";

const reducers = {
  deviceAuth: deviceAuthReducer,
  locationAccess: locationAccessReducer,
  personAuth: personAuthReducer,
  startup: startupReducer,
  storedLocations: storedLocationsReducer,
  syncInfo: syncInfoReducer,
};

/** This subsystem's part of the store, with the actions that it saw. */
export const startTestStore = () => {
  const actions: Action[] = [];
  const store = createDynamicStore({
    reducers,
    middleware: [
      () => (next) => (action) => {
        // The reducers go first, so an action is listed only once it has got through without an
        // exception.
        const result = next(action);
        actions.push(action as Action);
        return result;
      },
    ],
    onUncaughtError: () => {},
  });
  connectStore({
    getState: () => store.getState(),
    dispatch: (action) => store.dispatch(action),
    // Listeners that register through the bridge are never called. They just get an unsubscribe
    // function that does nothing.
    onAction: () => () => {},
  });
  return {
    dispatch: store.dispatch,
    run: (saga: Saga) => store.runTask(saga),
    // A getter, so that each access sees the state of that moment. Taking `state` out by
    // destructuring would keep an old one.
    get state() {
      return store.getState();
    },
    get route() {
      // Both kinds of navigation count and the latest wins: `startAt` with "/a" and then `push`
      // with "/b" give "/b". Undefined before the first.
      const opened = actions.filter((action) => push.match(action) || startAt.match(action));
      return opened.at(-1)?.payload.path;
    },
  };
};
