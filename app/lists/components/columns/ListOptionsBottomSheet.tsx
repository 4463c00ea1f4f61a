import { useDispatch, useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { IconButton, type PopupProps, Text } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { RadioButtons } from "../../../components/RadioButtons";
import { LANGUAGES } from "../../../core/languages";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { selectCompanyLanguages, selectCurrentLanguages, updateLanguageSetting } from "../../../state/i18n";
import { selectIsParallelTranslationsEnabled } from "../../../state/settings/selectors";

const getLanguageDefinition = (languageCode: string) => {
  const definition = Object.entries(LANGUAGES).find(([code]) => code === languageCode.toLowerCase())?.[1];
  if (!definition) logLists.log("LANGUAGE_DEFINITION_NOT_FOUND", { languageCode });
  return definition;
};

const getOptions = (languageCodes: readonly string[]) => {
  let unknown = 0;
  return languageCodes.map((value) => {
    const definition = getLanguageDefinition(value);
    if (definition) return { value, label: definition.native, details: definition.getTranslation() };
    unknown += 1;
    return { value, label: t("Language %{number}", { number: unknown }), details: `"${value}"` };
  });
};

interface Props extends PopupProps {
  readonly hasCompanyLanguages: boolean;
}

/** Sets the language in which the texts of lists are shown, until somebody else signs in. */
export const ListOptionsBottomSheet = ({ hasCompanyLanguages, open, requestClose, cancel }: Props) => (
  <BottomSheet
    visible={open}
    onClose={cancel}
    renderHeader={() => (
      <BottomSheet.Header
        centerTitle
        title={t("List options")}
        left={<IconButton iconName="close" accessibilityLabel={t("Close")} onPress={requestClose} />}
      />
    )}
    renderContent={() => hasCompanyLanguages && <LanguageChoice />}
  />
);

const LanguageChoice = () => {
  const dispatch = useDispatch();
  const { authedPerson } = useAuth();
  const hasTwoLanguages = useSelector(selectIsParallelTranslationsEnabled);
  const [first, second] = useSelector(selectCurrentLanguages);
  const offered = useSelector(selectCompanyLanguages).filter(
    (code) => !hasTwoLanguages || code !== authedPerson.preferredLanguage,
  );
  const title = hasTwoLanguages ? t("Translation") : t("Language");
  return (
    <>
      <Text variant="caption">{title}</Text>
      <RadioButtons
        accessibilityLabel={title}
        data={getOptions(offered)}
        value={hasTwoLanguages ? (second ?? first) : first}
        onValueChange={(value) => {
          logLists.log("LISTS_LANGUAGE_CHANGED", { value });
          dispatch(updateLanguageSetting("manual", value));
        }}
      />
    </>
  );
};
