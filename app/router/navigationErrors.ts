/*
 * Keeps navigation failures in the store: the saga that stores routes puts the caught error, the
 * reducer holds it, and a reset clears it.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../core/store/createReducer";
import { reset } from "../state/startup";

export const persistNavigationFailed = createAction("PERSIST_NAVIGATION_FAILED", (error: unknown) => ({
  payload: { error },
}));
const rehydrateError = createAction("REHYDRATE_NAVIGATION_FAILED", (error: unknown) => ({
  payload: { error },
}));

interface NavigationErrorsState {
  /** Why the last route couldn't be stored. */
  readonly persistError: unknown;
  /** Why the stored route couldn't be opened. */
  readonly rehydrateError: unknown;
}

const initialState: NavigationErrorsState = { persistError: null, rehydrateError: null };

/**
 * A failure replaces only its own field and leaves the other as it was. Storing a later route with
 * success clears nothing here: an error stays until reset.
 */
export const navigationErrorsReducer = createReducer<NavigationErrorsState>(initialState, (builder) =>
  builder
    .addCase(persistNavigationFailed, (state, { payload }) => ({ ...state, persistError: payload.error }))
    .addCase(rehydrateError, (state, { payload }) => ({ ...state, rehydrateError: payload.error }))
    .addCase(reset, () => initialState),
);

declare module "../core/store/state" {
  interface State {
    readonly persistNavigation: NavigationErrorsState;
  }
}
