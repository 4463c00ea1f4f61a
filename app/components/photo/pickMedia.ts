import type { ComponentProps } from "react";
import { getFullDeviceText } from "../../core/fullDevice";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import type { PopupProps, ShowPortalAsync } from "../portal/host";
import SnackbarManager from "../snackbar/SnackbarManager";
import { AddMediaSheet } from "./AddMediaSheet";
import { removePhotos } from "./removePhotos";

export type MediaSource = Omit<ComponentProps<typeof AddMediaSheet>, keyof PopupProps | "multiple">;

/**
 * Lets people take or choose a photo or film, and has `prepare` make the files that are kept. Null if they closed the sheet,
 * or if the photo could not be read, which they were told.
 */
export const pickMedia = async <Files>(
  showPortalAsync: ShowPortalAsync,
  source: MediaSource,
  prepare: (path: string) => Promise<Files>,
): Promise<Files | null> => {
  const { data } = await showPortalAsync(AddMediaSheet, source);
  const [chosen] = data ? [data].flat() : [];
  if (!chosen) return null;
  try {
    return await prepare(chosen.path);
  } catch (error) {
    logGeneral.error("MEDIA_NOT_READ", error);
    await removePhotos([chosen.path]);
    SnackbarManager.show(getFullDeviceText(error) ?? t("The picture could not be read. Try another one."));
    return null;
  }
};
