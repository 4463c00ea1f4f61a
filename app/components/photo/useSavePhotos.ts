import { useState } from "react";
import { getFullDeviceText } from "../../core/fullDevice";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import SnackbarManager from "../snackbar/SnackbarManager";
import { removePhotos } from "./removePhotos";
import { useIsThere } from "./useIsThere";

interface Saving {
  readonly save: () => Promise<void>;
  readonly isSaving: boolean;
}

/** Writes what somebody made of a photo, and gives the new files to `keep`. Whoever has left by then leaves none behind. */
export const useSavePhotos = (
  write: () => Promise<readonly string[]>,
  keep: (paths: readonly string[]) => void,
): Saving => {
  const [isSaving, setIsSaving] = useState(false);
  const isThere = useIsThere();
  const save = async () => {
    setIsSaving(true);
    try {
      const written = await write();
      if (!isThere()) return await removePhotos(written);
      keep(written);
    } catch (error) {
      if (!isThere()) return;
      logGeneral.error("PHOTO_NOT_SAVED", error);
      SnackbarManager.show(getFullDeviceText(error) ?? t("The photo could not be saved. Try again."));
    }
    setIsSaving(false);
  };
  return { save, isSaving };
};
