import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { reset } from "../../state/startup";

/** The orders in which labels are listed. */
export const sortTypes = {
  Alphabetical: "alphabetical",
  FrequentlyPrinted: "frequentlyPrinted",
} as const;
export type SortType = (typeof sortTypes)[keyof typeof sortTypes];

/** The state that the screens of labels share while one of them is open. */
interface LabelsState {
  readonly searchString: string;
  readonly sortType: SortType;
}

declare module "../../core/store/state" {
  interface State {
    /** Missing unless a screen of labels is open. */
    readonly labels?: LabelsState;
  }
}

export const searchLabels = createAction<string>("SEARCH_LABELS");
export const setSortType = createAction<SortType>("SET_SORT_TYPE");

const initialState: LabelsState = {
  searchString: "",
  sortType: sortTypes.Alphabetical,
};

export const labelsReducer = createReducer<LabelsState>(initialState, (builder) =>
  builder
    .addCase(searchLabels, (state, { payload }) => ({ ...state, searchString: payload }))
    .addCase(setSortType, (state, { payload }) => ({ ...state, sortType: payload }))
    .addCase(reset, () => initialState),
);

export const selectSearchString = ({ labels }: State): string => labels?.searchString ?? "";
export const selectSortType = ({ labels }: State): SortType | undefined => labels?.sortType;
