import { AddMediaSheet } from "../../components/photo";
import { removePhotos } from "../../components/photo/removePhotos";
import type { ShowPortalAsync } from "../../components/portal/host";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getFullDeviceText } from "../../core/fullDevice";
import { onError } from "../../core/logging";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { pictures } from "../../platform/pictures";
import { LocationSelector } from "./LocationSelector";

/** Large enough to read a sheet of paper on a tablet. */
const SIZE = 2400;
const QUALITY = 0.88;

/** Pictures come in many kinds, of which every device shows this one. Null for one that this device cannot read. */
const toJpeg = async (path: string): Promise<string | null> => {
  const outputs = [{ width: SIZE, height: SIZE, filename: newId() }];
  try {
    const [picture = path] = await pictures.fit(path, outputs, QUALITY);
    if (picture !== path) await removePhotos([path]);
    return picture;
  } catch (error) {
    onError("PICTURE_NOT_READ", error);
    await removePhotos([path]);
    SnackbarManager.show(
      getFullDeviceText(error) ?? t("This device cannot read that picture. Try one in JPEG or PNG."),
    );
    return null;
  }
};

/** Adds a picture or a film to the library: where it comes from, where it goes, what it is called. */
export const openAddMediaSheet = async (showPortalAsync: ShowPortalAsync): Promise<void> => {
  const { data } = await showPortalAsync(AddMediaSheet, {
    header: t("Add Media"),
    options: ["camera", "video", "library"],
  });
  const [medium] = data ? [data].flat() : [];
  if (!medium) return;
  const isReady = /\.\w+$/.test(medium.path);
  const path = isReady ? medium.path : await toJpeg(medium.path);
  if (path !== null) await showPortalAsync(LocationSelector, { path });
};
