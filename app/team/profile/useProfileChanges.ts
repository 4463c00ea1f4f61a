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
  /** Gets the carrier's id. */
  readonly changeCarrier: (carrierId: string) => Promise<boolean>;
}

/** What people change of themselves is saved as soon as it is chosen. */
export const useProfileChanges = (personId: string): ProfileChanges => {
  const dispatch = useDispatch();
  const { save: changeLanguage } = useSave(
    async (commit, code: string) => {
      const variables = { id: personId, preferredLanguage: code, language: code };
      await commit<LanguageMutation>({ mutation: updatePersonLanguage, variables });
      // Whoever has come to the device meanwhile reads their own.
      if (getContextInfo().personId !== personId) return;
      dispatch(userUpdatesLanguage(code));
      // Whoever chooses another language may not read this one.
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
