import { createAction } from "@reduxjs/toolkit";
import { type SagaGenerator, select, take } from "typed-redux-saga";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";
import { reset } from "./startup";

/** The value of each toggle by its name. A missing one is off. */
export type FeatureToggles = Readonly<Record<string, number | boolean | null>>;

export const setFeatureToggles = createAction("SET_FEATURE_TOGGLES", (featureToggles: FeatureToggles) => ({
  payload: { featureToggles },
}));

export const setFeatureToggle = createAction(
  "SET_FEATURE_TOGGLE",
  (name: string, value: number | boolean) => ({ payload: { name, value } }),
);

const initialState: FeatureToggles = {};

export const featureTogglesReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(setFeatureToggles, (_state, { payload }) => payload.featureToggles)
    .addCase(setFeatureToggle, (state, { payload }) => ({ ...state, [payload.name]: payload.value }))
    .addCase(reset, () => initialState),
);

declare module "../core/store/state" {
  interface State {
    readonly featureToggles: FeatureToggles;
  }
}

/** Only this slice, so that toggles can be asked before the whole store exists. */
type Toggled = Pick<State, "featureToggles">;

export const selectFeatureToggles = (state: State): FeatureToggles => state.featureToggles;

export const selectFeatureToggleEnabled =
  (toggle: string) =>
  (state: Toggled): boolean =>
    Boolean(state.featureToggles[toggle]);

/** For features that are on by default: `toggle` switches them off, unless `overrideToggle` is on. */
export const isFeatureEnabled =
  (toggle: string, overrideToggle: string) =>
  (state: Toggled): boolean =>
    !state.featureToggles[toggle] || Boolean(state.featureToggles[overrideToggle]);

/** Waits until the toggles have been read, and gives them. */
export function* waitForFeatureToggles(): SagaGenerator<FeatureToggles> {
  while ((yield* select(selectFeatureToggles)) === initialState) yield* take(setFeatureToggles);
  return yield* select(selectFeatureToggles);
}

/** The kind of database connection that the toggles ask for. Only diagnostics show it. */
export const selectDatabaseConnection = (state: State): "quick" | "default" =>
  isFeatureEnabled("MOBILE_USE_DEFAULT_DB_CONNECTION", "MOBILE_USE_DEFAULT_DB_CONNECTION_OVERRIDE")(state)
    ? "quick"
    : "default";
