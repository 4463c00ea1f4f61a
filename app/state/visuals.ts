import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";

export interface ExternalDisplay {
  /** Factor for all sizes on an attached screen. */
  readonly scaleFactor: number;
}

/** The company's logo and colours, and the size of things on an attached screen. */
export interface Visuals {
  /** A path that begins with "file://". */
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
