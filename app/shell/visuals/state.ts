import { type PayloadAction, createSlice } from "@reduxjs/toolkit";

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

const slice = createSlice({
  name: "visuals",
  initialState,
  reducers: {
    updateItems: (state, { payload }: PayloadAction<Partial<Visuals>>) => ({ ...state, ...payload }),
    updateExternalDisplayScaleFactor: (state, { payload: scaleFactor }: PayloadAction<number>) => ({
      ...state,
      externalDisplay: { ...state.externalDisplay, scaleFactor },
    }),
  },
});

export const { actions, reducer: visualsReducer } = slice;

interface State {
  readonly visuals: Visuals;
}

export const selectVisuals = (state: State): Visuals => state.visuals;
export const selectExternalDisplay = (state: State): ExternalDisplay => state.visuals.externalDisplay;
