import { useState } from "react";
import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { LoginFirst } from "../../../auth/components/LoginFirst";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { useIsOpener } from "../../../auth/useIsOpener";
import { type PopupProps, useAppTheme, usePromisePortal } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { Drawer } from "../../../components/Drawer";
import { removePhotos } from "../../../components/photo/removePhotos";
import { useEndWhenClosed } from "../../../components/portal/useEndWhenClosed";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import { SUPPORTED_LANGUAGES } from "../../../core/languages";
import { logTimeclock } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useLiveQuery, useSave } from "../../../graphql/client";
import { pickProfilePicture, type ProfilePicture } from "../../../people/pickProfilePicture";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { syncManual } from "../../../state/syncInfo";
import { usePersonForm } from "../../usePersonForm";
import type { CreateNewPersonMutation } from "./__generated__/CreateNewPersonMutation.graphql";
import type { CreateNewPersonQuery } from "./__generated__/CreateNewPersonQuery.graphql";
import { NewPersonForm } from "./NewPersonForm";

const rolesQuery = graphql`
  query CreateNewPersonQuery($mode: ModeInput!) {
    roles(mode: $mode) {
      id
      name
    }
  }
`;

const createPerson = graphql`
  mutation CreateNewPersonMutation($input: CreatePersonInput!) {
    createPerson(input: $input) {
      person {
        id
      }
    }
  }
`;

const NEW_PERSON = { preferredLanguage: SUPPORTED_LANGUAGES.ENGLISH.code };

/** Adds a person to the location, who can then sign in on all its devices. */
export const CreateNewPerson = ({ open, cancel, complete }: PopupProps) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  const isOpener = useIsOpener();
  const roles = useLiveQuery<CreateNewPersonQuery>(rolesQuery, {}).data?.roles ?? [];
  const form = usePersonForm(NEW_PERSON);
  const [picture, setPicture] = useState<ProfilePicture | null>(null);
  const removePicture = () => void (picture && removePhotos(Object.values(picture)));
  const discard = () => {
    removePicture();
    cancel();
  };
  useUnsaved(form.hasChange || picture !== null);
  useEndWhenClosed({ open, cancel: discard });

  const takePicture = async () => {
    const taken = await pickProfilePicture(showPortalAsync);
    if (!taken) return;
    removePicture();
    setPicture(taken);
  };

  const ensureDeviceAdmin = useEnsureRight(
    selectIsDeviceAdmin,
    t("Only people who manage this device can add somebody."),
  );
  const { firstName, lastName, pin, roleIds, email, phoneNumber, preferredLanguage } = form.person;
  const { save, isSaving } = useSave(
    async (commit) => {
      // Checked here and not in `submit`, since "Try again" saves the form as it is then.
      if (!form.isValid || !firstName || !lastName || !pin || !roleIds?.length) {
        SnackbarManager.show(t("Unable to save. Complete required fields."));
        return;
      }
      const { payload } = await commit<CreateNewPersonMutation>({
        mutation: createPerson,
        variables: {
          firstName,
          lastName,
          pin,
          email,
          phoneNumber,
          preferredLanguage,
          roleIds: roleIds.map((roleId) => ({ roleId, locationId: "placeholder" })),
          ...picture,
        },
      });
      // Sent at once: their first shift may begin at another tablet.
      dispatch(syncManual({ shouldSyncDown: false }));
      void logTimeclock("Create Person Successful", { personId: payload.person?.id });
      complete();
    },
    { event: "PERSON_NOT_CREATED", text: t("The new person could not be saved. Everything is still here.") },
  );
  const submit = async () => {
    if (await ensureDeviceAdmin()) await save();
  };

  return (
    <DialogBox size="full" close={discard}>
      <Drawer.Header title={t("New Person")} headerColor={colors.blue500} onClose={discard} />
      {isOpener ? (
        <NewPersonForm
          form={form}
          roles={roles}
          photoPath={picture?.profilePic}
          showCamera={() => void takePicture()}
          isSaving={isSaving}
          onSave={() => void submit()}
        />
      ) : (
        <LoginFirst icon="lock-outline" header={t("Whoever has begun this can go on with it.")} />
      )}
    </DialogBox>
  );
};
