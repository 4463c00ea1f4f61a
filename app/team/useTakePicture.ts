/*
 * Lets somebody pick a profile picture for one person and saves it. The returned function first
 * waits for the picked picture, then hands it to `save`, which works with the two callbacks given
 * to `useSave`: one writes the picture, the other checks the right to do so.
 */
import { useEnsureRight } from "../auth/useEnsureRight";
import { usePromisePortal } from "../components";
import { pickMedia } from "../components/photo/pickMedia";
import { removePhotos } from "../components/photo/removePhotos";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { t } from "../core/translator";
import { useSave } from "../graphql/client";
import { PROFILE_PICTURE, PROFILE_PICTURE_SOURCE, type ProfilePicture } from "../people/profilePicture";
import { selectMayTakePhoto } from "./rights";
import type { PersonDetailProfile_updatePerson_Mutation as Mutation } from "./screens/detail/__generated__/PersonDetailProfile_updatePerson_Mutation.graphql";
import { updatePersonProfile } from "./screens/detail/PersonDetail";

export const useTakePicture = (person: { readonly id: string }): (() => Promise<void>) => {
  const { showPortalAsync } = usePromisePortal();
  const ensureMayTakePhoto = useEnsureRight(
    (state) => selectMayTakePhoto(state, person),
    t("You can't change the picture of this person."),
  );
  const { save } = useSave(
    async (commit, picture: ProfilePicture) => {
      // The message comes after the awaited write, so a write that throws never announces success.
      await commit<Mutation>({ mutation: updatePersonProfile, variables: { id: person.id, ...picture } });
      SnackbarManager.show(t("Profile picture saved."));
    },
    {
      ensure: async (picture) => {
        const mayTakePhoto = await ensureMayTakePhoto();
        // The picture already has files by now, so a refusal removes them before it is reported;
        // otherwise they would stay behind.
        if (!mayTakePhoto) await removePhotos(PROFILE_PICTURE.getPaths(picture));
        return mayTakePhoto;
      },
      event: "PROFILE_PICTURE_NOT_SAVED",
      text: t("The picture could not be saved."),
      isTap: true,
    },
  );
  return async () => {
    const picture = await pickMedia(showPortalAsync, PROFILE_PICTURE_SOURCE, PROFILE_PICTURE.prepare);
    // When no picture comes back, nothing is checked or written.
    if (picture) await save(picture);
  };
};
