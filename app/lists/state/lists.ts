import { createReducer } from "@reduxjs/toolkit";
import { userLogoutDone } from "../../auth/state/actions";
import { clock } from "../../platform/clock";
import { revertListState, setAuthedUserManageableListTemplateIds, toggleSweptItems } from "./actions";

/** What the areas of the lists share while one of them is shown. */
export interface ListsState {
  /** Global ids of the templates that the signed-in person may manage. */
  readonly authedUserManageableListTemplateIds: readonly string[];
  readonly isSweptToggleOn: boolean;
  /** Milliseconds; changes with every new try after a crash. */
  readonly stateRevertedTimestamp: number;
}

const initialState: ListsState = {
  authedUserManageableListTemplateIds: [],
  isSweptToggleOn: false,
  stateRevertedTimestamp: 0,
};

export const listsReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(setAuthedUserManageableListTemplateIds, (state, { payload }) => ({
      ...state,
      authedUserManageableListTemplateIds: payload.ids,
    }))
    .addCase(toggleSweptItems, (state) => ({ ...state, isSweptToggleOn: !state.isSweptToggleOn }))
    .addCase(revertListState, (state) => ({
      ...state,
      stateRevertedTimestamp: Math.max(clock.now(), state.stateRevertedTimestamp + 1),
    }))
    // The next person at the device has rights of their own.
    .addCase(userLogoutDone, (state) =>
      state.authedUserManageableListTemplateIds.length === 0
        ? state
        : { ...state, authedUserManageableListTemplateIds: [] },
    ),
);

interface State {
  readonly lists: ListsState;
}

export const selectIsSweptToggleOn = (state: State): boolean => state.lists.isSweptToggleOn;
export const selectStateRevertedTimestamp = (state: State): number => state.lists.stateRevertedTimestamp;

/** `listTemplateId` is a global id. */
export const selectCanManageList = (state: State, listTemplateId: string): boolean =>
  state.lists.authedUserManageableListTemplateIds.includes(listTemplateId);
