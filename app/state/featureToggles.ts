import { createAction } from "@reduxjs/toolkit";
import { type SagaGenerator, select, take } from "typed-redux-saga";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";
import { reset } from "./startup";

/** From a toggle's name to its value; a name without an entry is off. */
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

/** Toggles count before the store has them. */
type Toggled = Pick<State, "featureToggles">;

export const selectFeatureToggles = (state: State): FeatureToggles => state.featureToggles;

export const selectFeatureToggleEnabled =
  (toggle: string) =>
  (state: Toggled): boolean =>
    Boolean(state.featureToggles[toggle]);

/** For toggles that switch something off: on, unless `toggle` is set and its override is not. */
export const isFeatureEnabled =
  (toggle: string, overrideToggle: string) =>
  (state: Toggled): boolean =>
    !state.featureToggles[toggle] || Boolean(state.featureToggles[overrideToggle]);

/** The toggles as soon as they are read, be there any or none. */
export function* waitForFeatureToggles(): SagaGenerator<FeatureToggles> {
  while ((yield* select(selectFeatureToggles)) === initialState) yield* take(setFeatureToggles);
  return yield* select(selectFeatureToggles);
}

/** Which connections to the database are in use, for whoever looks into a device. */
export const selectDatabaseConnection = (state: State): "quick" | "default" =>
  isFeatureEnabled("MOBILE_USE_DEFAULT_DB_CONNECTION", "MOBILE_USE_DEFAULT_DB_CONNECTION_OVERRIDE")(state)
    ? "quick"
    : "default";
