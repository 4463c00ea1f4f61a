import { AddMediaSheet } from "../components/photo";
import { removePhotos } from "../components/photo/removePhotos";
import { getResizedThumbnail } from "../components/photo/resize";
import type { ShowPortalAsync } from "../components/portal/host";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { getFullDeviceText } from "../core/fullDevice";
import { logGeneral } from "../core/logging";
import { t } from "../core/translator";

/** Paths of the files, named like the variables of the mutations. */
export interface ProfilePicture {
  readonly profilePic: string;
  readonly profilePicThumbnail: string;
}

const THUMBNAIL_SIZE = 60;

/**
 * Lets people take or choose a picture of a person. Null if they closed the sheet, or if the picture could not be read,
 * which they were told. If it is not saved after all, the caller must delete the files with
 * `removePhotos(Object.values(picture))`.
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
