import { useDispatch } from "react-redux";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getContextInfo } from "../../core/context";
import { setAppLanguage } from "../../core/languages";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client/useSave";
import { userUpdatesLanguage } from "../../state/auth/personAuth";
import type { ProfileContentQuery_Carrier_updatePerson_Mutation as CarrierMutation } from "./__generated__/ProfileContentQuery_Carrier_updatePerson_Mutation.graphql";
import type { ProfileContentQuery_Language_updatePerson_Mutation as LanguageMutation } from "./__generated__/ProfileContentQuery_Language_updatePerson_Mutation.graphql";
import { updatePersonCarrier, updatePersonLanguage } from "./ProfileContentQuery";

interface ProfileChanges {
  readonly changeLanguage: (code: string) => Promise<boolean>;
  readonly changeCarrier: (carrierId: string) => Promise<boolean>;
}

/** Saves language and phone carrier as soon as they are chosen. */
export const useProfileChanges = (personId: string): ProfileChanges => {
  const dispatch = useDispatch();
  const { save: changeLanguage } = useSave(
    async (commit, code: string) => {
      const variables = { id: personId, preferredLanguage: code, language: code };
      await commit<LanguageMutation>({ mutation: updatePersonLanguage, variables });
      // If somebody else has signed in meanwhile, the app stays in their language.
      if (getContextInfo().personId !== personId) return;
      dispatch(userUpdatesLanguage(code));
      // Set before the notice, which should be in the new language: people may not be able to read the old one.
      await setAppLanguage(code);
      SnackbarManager.show(t("Language preference saved."));
    },
    { event: "LANGUAGE_NOT_SAVED", text: t("Your preference could not be saved."), isTap: true },
  );
  const { save: changeCarrier } = useSave(
    async (commit, mobileCarrierId: string) => {
      const variables = { id: personId, mobileCarrierId };
      await commit<CarrierMutation>({ mutation: updatePersonCarrier, variables });
      SnackbarManager.show(t("Phone carrier saved."));
    },
    { event: "CARRIER_NOT_SAVED", text: t("Your phone carrier could not be saved."), isTap: true },
  );
  return { changeLanguage, changeCarrier };
};
