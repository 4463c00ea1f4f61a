import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";

export interface ExternalDisplay {
  /** Multiplies the sizes on an attached screen. */
  readonly scaleFactor: number;
}

/** How the company looks, and the screen that shows it to guests. */
export interface Visuals {
  /** With "file://" before it. */
  readonly logoUri: string | null;
  readonly primaryColor: string | null;
  readonly externalDisplay: ExternalDisplay;
}

const initialState: Visuals = { logoUri: null, primaryColor: null, externalDisplay: { scaleFactor: 1 } };

export const updateItems = createAction<Partial<Visuals>>("visuals/updateItems");
export const updateExternalDisplayScaleFactor = createAction<number>(
  "visuals/updateExternalDisplayScaleFactor",
);

export const visualsReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(updateItems, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(updateExternalDisplayScaleFactor, (state, { payload: scaleFactor }) => ({
      ...state,
      externalDisplay: { ...state.externalDisplay, scaleFactor },
    })),
);

declare module "../core/store/state" {
  interface State {
    readonly visuals: Visuals;
  }
}

export const selectVisuals = (state: State): Visuals => state.visuals;
export const selectExternalDisplay = (state: State): ExternalDisplay => state.visuals.externalDisplay;
