import { useState } from "react";
import { StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type PopupProps, Text, useAppTheme } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { SingleSelectRadioButtons } from "../../../components/RadioButtons";
import { LANGUAGES, setAppLanguage } from "../../../core/languages";
import { addToast } from "../../../core/toaster";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client/useQuery";
import { useSave } from "../../../graphql/client/useSave";
import { userUpdatesLanguage } from "../../../state/auth/personAuth";
import type { PersonQuery } from "../../login/__generated__/PersonQuery.graphql";
import type { PersonQuery_updatePerson_Mutation } from "../../login/__generated__/PersonQuery_updatePerson_Mutation.graphql";
import {
  getOfferedLanguages,
  selectHasArabic,
  selectShouldShowDutchAndCzech,
} from "../../login/offeredLanguages";
import { personLanguageQuery, updatePersonLanguage } from "../../login/personLanguage";

interface Props extends PopupProps<object> {
  /** Global id. */
  readonly personId: string;
}

/** Asks somebody without a language for one. Closing it postpones the question to the next sign-in. */
export const LanguagePreferenceDrawer = ({ personId, open, requestClose, cancel, complete }: Props) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  const { data } = useQuery<PersonQuery>(personLanguageQuery, { id: personId });
  const languages = getOfferedLanguages(
    useSelector(selectShouldShowDutchAndCzech),
    useSelector(selectHasArabic),
  );
  const [selected, setSelected] = useState<string | null>(null);
  const { save, isSaving } = useSave(
    async (commit) => {
      if (selected === null) return complete({});
      await commit<PersonQuery_updatePerson_Mutation>({
        mutation: updatePersonLanguage,
        variables: { id: personId, preferredLanguage: selected, language: selected },
      });
      dispatch(userUpdatesLanguage(selected));
      await setAppLanguage(selected);
      complete({});
      dispatch(
        addToast({
          toastId: "USER_LANGUAGE_PREFERENCE",
          content: t("Preference saved."),
          hideDismiss: true,
          textAlign: "center",
          timeOut: 2000,
        }),
      );
    },
    { event: "LANGUAGE_NOT_SAVED", text: t("Your preference could not be saved.") },
  );

  const firstName = data?.person?.firstName ?? "";
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Welcome %{firstName}", { firstName })} onClose={requestClose} />
      <SingleSelectRadioButtons
        accessibilityLabel={t("What’s your preferred language?")}
        header={t("What’s your preferred language?")}
        data={languages.map((code) => {
          const label = LANGUAGES[code].native;
          const translation = LANGUAGES[code].getTranslation();
          return { value: code as string, label, details: translation === label ? undefined : translation };
        })}
        value={selected ?? data?.person?.language}
        onValueChange={setSelected}
        footer={
          <Text variant="body2" style={[styles.note, { color: colors.textMuted }]}>
            {t(
              "Don’t worry, this isn’t a permanent decision. A manager can help you change your preferred language at any time.",
            )}
          </Text>
        }
      />
      <Drawer.FooterButton
        text={t("Save preference")}
        loading={isSaving}
        disabled={isSaving}
        onPress={() => void save()}
      />
    </Drawer>
  );
};

const styles = StyleSheet.create({ note: { padding: 16 } });
