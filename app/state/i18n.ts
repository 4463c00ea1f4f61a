/*
 * Keeps the language settings, the languages in which content is shown and the company's
 * languages. The three are set by separate actions, and the reducer derives none from another:
 * after `updateLanguageSetting`, `currentLanguages` stays the same until `updateCurrentLanguages`
 * is dispatched.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";

/** The languages that the signed-in person and the company want, and the one chosen by hand for lists. */
export interface LanguageSettings {
  readonly person: string | null;
  readonly company: string | null;
  readonly manual: string | null;
}

/**
 * Settings left out of the payload keep their value, while a null in it overwrites.
 */
export const hydrateLanguageSettings = createAction<Partial<LanguageSettings>>("HYDRATE_LANGUAGE_SETTINGS");
export const updateLanguageSetting = createAction(
  "UPDATE_LANGUAGE_SETTING",
  (type: keyof LanguageSettings, language: string | null) => ({ payload: { type, language } }),
);
/**
 * Replaces the whole list, as does the action for the company's languages, so the payload has to
 * be complete.
 */
export const updateCurrentLanguages = createAction<readonly string[]>("UPDATE_CURRENT_LANGUAGES");
export const updateCompanyLanguages = createAction<readonly string[]>("UPDATE_COMPANY_LANGUAGES");

interface I18nState {
  readonly languageSettings: LanguageSettings;
  /** The languages in which content is shown: one, or two side by side. */
  readonly currentLanguages: readonly string[];
  readonly companyLanguages: readonly string[];
}

/**
 * Both lists are empty until their first update, so readers have to cope with having no language
 * yet.
 */
const initialState: I18nState = {
  languageSettings: { person: null, company: null, manual: null },
  currentLanguages: [],
  companyLanguages: [],
};

/**
 * No case here answers a sign-out, so the person's language stays until another action overwrites
 * it.
 */
export const i18nReducer = createReducer<I18nState>(initialState, (builder) =>
  builder
    .addCase(hydrateLanguageSettings, (state, { payload }) => ({
      ...state,
      languageSettings: { ...state.languageSettings, ...payload },
    }))
    .addCase(updateLanguageSetting, (state, { payload: { type, language } }) => ({
      ...state,
      languageSettings: { ...state.languageSettings, [type]: language },
    }))
    .addCase(updateCurrentLanguages, (state, { payload }) => ({ ...state, currentLanguages: payload }))
    .addCase(updateCompanyLanguages, (state, { payload }) => ({ ...state, companyLanguages: payload })),
);

declare module "../core/store/state" {
  interface State {
    readonly i18n: I18nState;
  }
}

export const selectLanguageSettings = (state: State): LanguageSettings => state.i18n.languageSettings;
export const selectCurrentLanguages = (state: State): readonly string[] => state.i18n.currentLanguages;
export const selectCompanyLanguages = (state: State): readonly string[] => state.i18n.companyLanguages;
