import { createReducer } from "../../core/store/createReducer";

/** What a person chose for a question of an announcement's quiz. */
export interface SelectedOption {
  readonly questionId: string;
  readonly [field: string]: unknown;
}

// These carry their fields beside the type.
export const OPTION_SELECTED = "OPTION_SELECTED";
export const optionSelected = (option: SelectedOption) => ({ type: OPTION_SELECTED, option }) as const;

export const RESET_OPTIONS_SELECTED = "RESET_OPTIONS_SELECTED";
export const resetOptionsSelected = () => ({ type: RESET_OPTIONS_SELECTED }) as const;

export const SET_FAILED_ATTEMPTS = "SET_FAILED_ATTEMPTS";
export const setFailedAttempts = (failedAttempts: number, announcementId: string) =>
  ({ type: SET_FAILED_ATTEMPTS, failedAttempts, announcementId }) as const;

export const INCREMENT_FAILED_ATTEMPTS = "INCREMENT_FAILED_ATTEMPTS";
export const incrementFailedAttempts = (announcementId: string) =>
  ({ type: INCREMENT_FAILED_ATTEMPTS, announcementId }) as const;

export const RESET_FAILED_ATTEMPTS = "RESET_FAILED_ATTEMPTS";
export const resetFailedAttempts = (announcementId: string) =>
  ({ type: RESET_FAILED_ATTEMPTS, announcementId }) as const;

export interface AnnouncementsState {
  /** At most one for each question. */
  readonly optionsSelected: readonly SelectedOption[];
  /** By announcement. */
  readonly failedAttempts: Readonly<Record<string, number>>;
}

const initialState: AnnouncementsState = { optionsSelected: [], failedAttempts: {} };

const select = (options: readonly SelectedOption[], option: SelectedOption): readonly SelectedOption[] => {
  const place = options.findIndex(({ questionId }) => questionId === option.questionId);
  return place === -1 ? [...options, option] : options.with(place, option);
};

export const announcementsReducer = createReducer<AnnouncementsState>(initialState, (builder) =>
  builder
    .addCase(OPTION_SELECTED, (state, { option }: ReturnType<typeof optionSelected>) => ({
      ...state,
      optionsSelected: select(state.optionsSelected, option),
    }))
    .addCase(RESET_OPTIONS_SELECTED, (state) => ({ ...state, optionsSelected: [] }))
    .addCase(SET_FAILED_ATTEMPTS, (state, action: ReturnType<typeof setFailedAttempts>) => ({
      ...state,
      failedAttempts: { ...state.failedAttempts, [action.announcementId]: action.failedAttempts },
    }))
    .addCase(
      INCREMENT_FAILED_ATTEMPTS,
      (state, { announcementId }: ReturnType<typeof incrementFailedAttempts>) => ({
        ...state,
        failedAttempts: {
          ...state.failedAttempts,
          [announcementId]: (state.failedAttempts[announcementId] ?? 0) + 1,
        },
      }),
    )
    // Whichever announcement is named, all begin anew.
    .addCase(RESET_FAILED_ATTEMPTS, (state) => ({ ...state, failedAttempts: {} })),
);

declare module "../../core/store/state" {
  interface State {
    readonly announcements: AnnouncementsState;
  }
}
