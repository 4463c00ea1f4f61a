/*
 * Keeps the options chosen for questions and the failed attempts for announcements. Actions reach
 * the reducer, which builds new objects rather than changing the old ones, and the selectors hand
 * out the two parts. The parts are independent: choosing an option leaves the counts alone, and
 * each reset clears just one of them.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

/** The option that a person has chosen for a question. All ids are global. */
export interface SelectedOption {
  readonly id: string;
  readonly questionId: string;
  readonly correctOptionId: string;
  readonly announcementId: string;
}

export const optionSelected = createAction<SelectedOption>("OPTION_SELECTED");
export const resetOptionsSelected = createAction("RESET_OPTIONS_SELECTED");

/**
 * Folds two arguments, the count first, into one payload. The count replaces the stored one and
 * isn't added to it.
 */
export const setFailedAttempts = createAction(
  "SET_FAILED_ATTEMPTS",
  (failedAttempts: number, announcementId: string) => ({ payload: { failedAttempts, announcementId } }),
);
/**
 * The payload is the id of the announcement.
 */
export const incrementFailedAttempts = createAction<string>("INCREMENT_FAILED_ATTEMPTS");
/** Clears the counts of all announcements, whatever the payload names. */
export const resetFailedAttempts = createAction<string | undefined>("RESET_FAILED_ATTEMPTS");

interface AnnouncementsState {
  /** One option for each answered question. */
  readonly optionsSelected: readonly SelectedOption[];
  /** Counts by the announcement's id. */
  readonly failedAttempts: Readonly<Record<string, number>>;
}

const initialState: AnnouncementsState = { optionsSelected: [], failedAttempts: {} };

/**
 * Keeps at most one option for a question. With options for questions A and B stored, a new choice
 * for A takes the first place and B stays second, while a choice for C is appended. `with` returns
 * a copy, so the array in the store isn't touched.
 */
const select = (options: readonly SelectedOption[], option: SelectedOption): readonly SelectedOption[] => {
  const place = options.findIndex(({ questionId }) => questionId === option.questionId);
  return place === -1 ? [...options, option] : options.with(place, option);
};

/**
 * An announcement without a count starts from 0, so its first increment gives 1. After a count has
 * been set to 3, the next increment gives 4.
 */
export const announcementsReducer = createReducer<AnnouncementsState>(initialState, (builder) =>
  builder
    .addCase(optionSelected, (state, { payload }) => ({
      ...state,
      optionsSelected: select(state.optionsSelected, payload),
    }))
    .addCase(resetOptionsSelected, (state) => ({ ...state, optionsSelected: [] }))
    .addCase(setFailedAttempts, (state, { payload: { announcementId, failedAttempts } }) => ({
      ...state,
      failedAttempts: { ...state.failedAttempts, [announcementId]: failedAttempts },
    }))
    .addCase(incrementFailedAttempts, (state, { payload: id }) => ({
      ...state,
      failedAttempts: { ...state.failedAttempts, [id]: (state.failedAttempts[id] ?? 0) + 1 },
    }))
    .addCase(resetFailedAttempts, (state) => ({ ...state, failedAttempts: {} })),
);

export const selectOptionsSelected = (state: State): readonly SelectedOption[] =>
  state.announcements.optionsSelected;
export const selectFailedAttempts = (state: State): Readonly<Record<string, number>> =>
  state.announcements.failedAttempts;

/**
 * Merges a type and registers nothing at run time. The selectors rely on the reducer's state being
 * kept under this key.
 */
declare module "../../core/store/state" {
  interface State {
    readonly announcements: AnnouncementsState;
  }
}
