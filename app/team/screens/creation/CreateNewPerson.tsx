/*
 * Runs the dialog that adds a person: it holds the form and the picture, and sends both in one
 * mutation. `NewPersonForm` draws them and calls back to save. A save first checks the required
 * fields, then commits, starts a sync and closes through `complete`. Every other way out goes
 * through `discard`, which also drops the picture.
 */
import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { type PopupProps, useAppTheme } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { Drawer } from "../../../components/Drawer";
import { getReadyMedia, useFormMedia } from "../../../components/photo/useFormMedia";
import { useEndWhenClosed } from "../../../components/portal/useEndWhenClosed";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import { SUPPORTED_LANGUAGES } from "../../../core/languages";
import { logTimeclock } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useLiveQuery, useSave } from "../../../graphql/client";
import { PROFILE_PICTURE } from "../../../people/profilePicture";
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

/**
 * Preset, so that a person can be added without choosing a language.
 */
const NEW_PERSON = { preferredLanguage: SUPPORTED_LANGUAGES.ENGLISH.code };

/** Adds a person to the location, who can then sign in on all its devices. */
export const CreateNewPerson = ({ open, cancel, complete }: PopupProps) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  // Empty until the query has answered. The dialog opens at once, and the roles fill in when they
  // come.
  const roles = useLiveQuery<CreateNewPersonQuery>(rolesQuery, {}).data?.roles ?? [];
  const form = usePersonForm(NEW_PERSON);
  const picture = useFormMedia(PROFILE_PICTURE);
  // The picture is held apart from the form, so it has to be dropped separately.
  const discard = () => {
    picture.remove();
    cancel();
  };
  // A picture that is still being made ready is "adding" and not null, so it counts as unsaved as
  // well.
  useUnsaved(form.hasChange || picture.media !== null);
  useEndWhenClosed({ open, cancel: discard });

  const ensureDeviceAdmin = useEnsureRight(
    selectIsDeviceAdmin,
    t("Only people who manage this device can add somebody."),
  );
  const { firstName, lastName, pin, roleIds, email, phoneNumber, preferredLanguage } = form.person;
  const { save, isSaving } = useSave(
    async (commit) => {
      // Checked here and not in `submit`, since "Try again" saves the form as it is then.
      if (!form.isValid || !firstName || !lastName || !pin || !roleIds?.length) {
        // Makes the gaps show at their fields. Returning here sends nothing and leaves the dialog
        // open, and since nothing is thrown it does not count as a failed save.
        form.require("firstName", "lastName", "pin", "roleIds");
        SnackbarManager.show(t("Unable to save. Complete required fields."));
        return;
      }
      // If this throws, the steps below are skipped: the dialog stays open with its input, and
      // "Try again" can send it.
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
          ...getReadyMedia(picture.media),
        },
      });
      // Sent at once: their first shift may begin at another tablet.
      dispatch(syncManual({ shouldSyncDown: false }));
      // Not awaited, so that logging cannot delay the closing. `complete` is called instead of
      // `discard`, because the picture now belongs to the saved person.
      void logTimeclock("Create Person Successful", { personId: payload.person?.id });
      complete();
    },
    {
      ensure: ensureDeviceAdmin,
      event: "PERSON_NOT_CREATED",
      text: t("The new person could not be saved. Everything is still here."),
    },
  );

  return (
    <DialogBox size="full" close={discard}>
      <Drawer.Header title={t("New Person")} headerColor={colors.blue500} onClose={discard} />
      <NewPersonForm
        form={form}
        roles={roles}
        picture={picture}
        isSaving={isSaving}
        onSave={() => void save()}
      />
    </DialogBox>
  );
};
