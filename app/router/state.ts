/*
 * Links the store and the history in both directions. Tasks dispatch a request such as a push, and
 * the middleware turns it into a call of the history. In return, locationChanged brings a location
 * into the store, where tasks select it. A request alone changes no route state: the reducer
 * answers only to locationChanged.
 */
import { createAction } from "@reduxjs/toolkit";
import type { Middleware } from "redux";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";
import type { History, Location, NavigationKind } from "./history";

// Navigation for tasks. Screens use `useHistory`.
export const push = createAction("NAVIGATE_PUSH", (path: string, state?: unknown) => ({
  payload: { path, state },
}));
export const replace = createAction("NAVIGATE_REPLACE", (path: string, state?: unknown) => ({
  payload: { path, state },
}));
const goBack = createAction("NAVIGATE_BACK");
/** Opens the path as the first route, with nothing before it. */
export const startAt = createAction("NAVIGATE_START", (path: string) => ({ payload: { path } }));

export const locationChanged = createAction(
  "LOCATION_CHANGED",
  (location: Location, kind: NavigationKind) => ({ payload: { location, kind } }),
);

interface RouterState {
  /**
   * The reducer keeps the whole location it was given. This type lets readers rely on the path and
   * query alone.
   */
  readonly location: Pick<Location, "pathname" | "search">;
}

export const routerReducer = createReducer<RouterState>(
  { location: { pathname: "/", search: "" } },
  (builder) => builder.addCase(locationChanged, (_state, { payload }) => ({ location: payload.location })),
);

declare module "../core/store/state" {
  interface State {
    readonly router: RouterState;
  }
}

export const selectRouteLocation = (state: State): RouterState["location"] => state.router.location;

export const routerMiddleware =
  (history: History): Middleware =>
  () =>
  (next) =>
  (action) => {
    // Reducers see the request before the history moves. Its result is kept, so that dispatch
    // still returns what it would without this middleware.
    const result = next(action);
    if (push.match(action)) history.push(action.payload.path, action.payload.state);
    else if (replace.match(action)) history.replace(action.payload.path, action.payload.state);
    else if (startAt.match(action)) history.startAt(action.payload.path);
    else if (goBack.match(action)) history.goBack();
    return result;
  };
