/*
 * Shows the device's language and opens a drawer to change it. The choice goes to the store as a
 * device preference, and the button's text follows from there. Null in the store means that the
 * device's own language applies.
 */
import { useDispatch, useSelector } from "react-redux";
import {
  getOfferedLanguages,
  selectHasArabic,
  selectShouldShowDutchAndCzech,
} from "../../auth/login/offeredLanguages";
import { Button, usePromisePortal } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { SplitRow } from "../../components/settingsRows";
import { getLanguageOptions, getSupportedLanguage, LANGUAGES } from "../../core/languages";
import { t } from "../../core/translator";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { selectDeviceLanguage } from "../../state/settings/selectors";

/**
 * Stands for null among the drawer's options, which are strings. It is turned back before the
 * dispatch, so the store does not receive it from here.
 */
const SYSTEM = "system";

/** Sets the language that is shown while nobody is signed in, and to people who have chosen none. */
export const DeviceLanguage = () => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const language = useSelector(selectDeviceLanguage);
  const offered = getOfferedLanguages(
    useSelector(selectShouldShowDutchAndCzech),
    useSelector(selectHasArabic),
  );
  const system = { value: SYSTEM, label: t("Like the device") };
  const title = t("Language");
  const choose = async () => {
    // Loaded on the first press, so the settings page does not have to wait for the drawer.
    const { SingleSelectDrawer } = await import("../../components/SelectDrawer");
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title,
      selected: language ?? SYSTEM,
      options: [system, ...getLanguageOptions(offered)],
    });
    // Without data nothing was chosen, and the stored language stays. Choosing "system" stores
    // null, choosing "ar" stores "ar".
    if (data)
      dispatch(updatePreferenceIn(["general", "language"], data.value === SYSTEM ? null : data.value));
  };
  return (
    <SplitRow
      title={title}
      description={t("Of this device. People who chose a language of their own see that one.")}
    >
      <Button outlined aria-label={t("Change the language")} onPress={() => void openOrTell(choose)}>
        {language === null ? system.label : LANGUAGES[getSupportedLanguage(language)].native}
      </Button>
    </SplitRow>
  );
};
