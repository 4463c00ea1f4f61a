import { beforeEach, expect, it, test } from "vitest";
import { createDynamicStore } from "../../core/store/dynamicStore";
import { updatePerson, userLoginDone, userLogoutDone } from "../../state/auth/personAuth";
import { hydrateLanguageSettings, selectCurrentLanguages, updateLanguageSetting } from "../../state/i18n";
import { hydratePreferences, updatePreferenceIn, updateSetting } from "../../state/settings/deviceSettings";
import { rootReducers } from "../store/rootReducers";
import { getCurrentLanguagesForParallelTranslations, i18nSaga } from "./languages";

it.each([
  { person: "fr", manual: null, company: "en", companyLanguages: [], expected: ["fr", "en"] },
  { person: null, manual: null, company: "en", companyLanguages: ["en", "es"], expected: ["en", "es"] },
  { person: "es", manual: "es", company: "en", companyLanguages: ["en", "es"], expected: ["es", "en"] },
  { person: "fr", manual: "fr", company: "en", companyLanguages: ["fr"], expected: ["fr"] },
])("puts $expected side by side", ({ person, expected, companyLanguages, ...settings }) => {
  expect(getCurrentLanguagesForParallelTranslations(person, settings, companyLanguages)).toEqual(expected);
});

const create = () =>
  createDynamicStore({ reducers: rootReducers, middleware: [], onUncaughtError: () => {} });
let store: ReturnType<typeof create>;
const languages = () => selectCurrentLanguages(store.getState());
beforeEach(() => {
  store = create();
  store.runTask(i18nSaga);
  store.dispatch(hydrateLanguageSettings({ company: "en" }));
});

test("lists follow the hand-chosen language, then the person's, then the company's", () => {
  expect(languages()).toEqual(["en"]);
  store.dispatch(userLoginDone({ id: "amy", preferredLanguage: "fr" }, 0));
  expect(languages()).toEqual(["fr"]);
  store.dispatch(updateLanguageSetting("manual", "de"));
  expect(languages()).toEqual(["de"]);
  store.dispatch(userLogoutDone());
  expect(languages()).toEqual(["en"]);
});

test("a language that somebody chose on another device comes here, and any other change leaves the lists alone", () => {
  store.dispatch(userLoginDone({ id: "amy", preferredLanguage: "fr" }, 0));
  store.dispatch(updateLanguageSetting("manual", "de"));
  store.dispatch(updatePerson({ firstName: "Amelia", preferredLanguage: "fr" }));
  expect(languages()).toEqual(["de"]);
  store.dispatch(updatePerson({ preferredLanguage: "es" }));
  expect(languages()).toEqual(["es"]);
});

test("a device has a language of its own for whoever has none, and a choice for the lists outlives a sync", () => {
  const preferences = { general: { language: "es" } };
  store.dispatch(hydratePreferences(preferences));
  expect(languages()).toEqual(["es"]);
  store.dispatch(userLoginDone({ id: "amy", preferredLanguage: "fr" }, 0));
  expect(languages()).toEqual(["fr"]);
  store.dispatch(userLogoutDone());
  expect(languages()).toEqual(["es"]);
  store.dispatch(updateLanguageSetting("manual", "de"));
  store.dispatch(hydratePreferences(preferences));
  expect(languages()).toEqual(["de"]);
  store.dispatch(updatePreferenceIn(["general", "language"], null));
  expect(languages()).toEqual(["en"]);
});

test("with two languages at once the person's stays first, from the moment that somebody wants two", () => {
  store.dispatch(userLoginDone({ id: "amy", preferredLanguage: "fr" }, 0));
  store.dispatch(updateSetting("parallelTranslationsEnabled", true));
  expect(languages()).toEqual(["fr", "en"]);
  store.dispatch(updateLanguageSetting("manual", "de"));
  expect(languages()).toEqual(["fr", "de"]);
});
