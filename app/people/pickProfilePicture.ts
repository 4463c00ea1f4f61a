import { AddMediaSheet } from "../components/photo";
import { removePhotos } from "../components/photo/removePhotos";
import { getResizedThumbnail } from "../components/photo/resize";
import type { ShowPortalAsync } from "../components/portal/host";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { getFullDeviceText } from "../core/fullDevice";
import { logGeneral } from "../core/logging";
import { t } from "../core/translator";

/** As the mutations of people take it. */
export interface ProfilePicture {
  readonly profilePic: string;
  readonly profilePicThumbnail: string;
}

const THUMBNAIL_SIZE = 60;

/**
 * Lets somebody take or choose the picture of a person. Null when they left it, or have been told why it failed. A save
 * takes the files; until then they are the caller's, who gives up with `removePhotos(Object.values(picture))`.
 */
export const pickProfilePicture = async (
  showPortalAsync: ShowPortalAsync,
): Promise<ProfilePicture | null> => {
  const { data } = await showPortalAsync(AddMediaSheet, { cropType: "circle", width: 400, height: 400 });
  const [picture] = data ? [data].flat() : [];
  if (!picture) return null;
  try {
    const thumbnail = await getResizedThumbnail(picture.path, THUMBNAIL_SIZE);
    return { profilePic: picture.path, profilePicThumbnail: thumbnail.path };
  } catch (error) {
    logGeneral.error("PROFILE_PICTURE_NOT_READ", error);
    await removePhotos([picture.path]);
    SnackbarManager.show(getFullDeviceText(error) ?? t("The picture could not be read. Try another one."));
    return null;
  }
};
