import type { Action } from "redux";
import { call, put, type SagaGenerator, select, takeLatest } from "typed-redux-saga";
import { setAppLanguage, updateSettings } from "../../core/languages";
import {
  selectAuthedPerson,
  updatePerson,
  userLoginDone,
  userLogoutDone,
  userUpdatesLanguage,
} from "../../state/auth/personAuth";
import {
  type LanguageSettings,
  hydrateLanguageSettings,
  selectCompanyLanguages,
  selectLanguageSettings,
  updateCompanyLanguages,
  updateCurrentLanguages as setCurrentLanguages,
  updateLanguageSetting,
} from "../../state/i18n";
import { hydratePreferences, updatePreferenceIn, updateSetting } from "../../state/settings/deviceSettings";
import { selectDeviceLanguage, selectIsParallelTranslationsEnabled } from "../../state/settings/selectors";

/** The second language of lists, when nobody has chosen one. */
const LANGUAGE_FALLBACK_PRECEDENCE = ["en", "es", "zh-cn"] as const;

type Settings = Pick<LanguageSettings, "company" | "manual">;

/** The person's own language, and a second one that colleagues may know. */
export const getCurrentLanguagesForParallelTranslations = (
  personLanguage: string | null | undefined,
  { company, manual }: Settings,
  companyLanguages: readonly string[],
): readonly string[] => {
  const first = personLanguage || company;
  const wanted = manual || company;
  const second =
    wanted && wanted !== first
      ? wanted
      : LANGUAGE_FALLBACK_PRECEDENCE.find((code) => code !== first && companyLanguages.includes(code));
  return [first, second].filter((code) => typeof code === "string");
};

/** Works out in which languages lists are shown now. */
function* updateCurrentLanguages(): SagaGenerator<void> {
  const { preferredLanguage } = yield* select(selectAuthedPerson);
  const parallelTranslationsEnabled = yield* select(selectIsParallelTranslationsEnabled);
  const settings = yield* select(selectLanguageSettings);
  const chosen = settings.manual || preferredLanguage || settings.company;
  const currentLanguages = parallelTranslationsEnabled
    ? getCurrentLanguagesForParallelTranslations(
        preferredLanguage,
        settings,
        yield* select(selectCompanyLanguages),
      )
    : chosen
      ? [chosen]
      : [];
  updateSettings({ parallelTranslationsEnabled, currentLanguages, companyLanguage: settings.company });
  yield* put(setCurrentLanguages(currentLanguages));
}

/** Sets the application's language: that of the signed-in person, otherwise that of the device. */
function* setUserLanguage(): SagaGenerator<void> {
  const { preferredLanguage = null } = yield* select(selectAuthedPerson);
  const ofDevice = preferredLanguage ? null : yield* select(selectDeviceLanguage);
  yield* put(updateLanguageSetting("person", preferredLanguage));
  yield* put(updateLanguageSetting("manual", ofDevice));
  yield* call(setAppLanguage, preferredLanguage || ofDevice);
}

/**
 * Follows the device's language. Each sync reads all preferences again, and only a change of this one may replace the
 * language that somebody has chosen for lists.
 */
function* followDeviceLanguage(): SagaGenerator<void> {
  let known: string | null = null;
  yield* takeLatest([hydratePreferences, updatePreferenceIn], function* () {
    const language = yield* select(selectDeviceLanguage);
    if (language === known) return;
    known = language;
    yield* setUserLanguage();
  });
}

/** People change their language on any device, and the owner of one stays signed in for months. */
function* followPersonLanguage(): SagaGenerator<void> {
  const { preferredLanguage = null } = yield* select(selectAuthedPerson);
  const { person } = yield* select(selectLanguageSettings);
  if (preferredLanguage !== person) yield* setUserLanguage();
}

/** Only this setting changes the languages. Each sync brings all of them, and lists would be drawn again each time. */
const isChoiceOfTwoLanguages = (action: Action): boolean =>
  updateSetting.match(action) && action.payload.key === "parallelTranslationsEnabled";

/**
 * Runs from the launch on, because the company's language is read, and a device's owner signed in, before the first
 * screen.
 */
export function* i18nSaga(): SagaGenerator<void> {
  yield* takeLatest(
    [hydrateLanguageSettings, updateLanguageSetting, updateCompanyLanguages, isChoiceOfTwoLanguages],
    updateCurrentLanguages,
  );
  yield* takeLatest([userLoginDone, userLogoutDone, userUpdatesLanguage], setUserLanguage);
  yield* takeLatest(updatePerson, followPersonLanguage);
  yield* followDeviceLanguage();
}
