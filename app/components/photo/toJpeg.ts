import { getFullDeviceText } from "../../core/fullDevice";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { pictures } from "../../platform/pictures";
import SnackbarManager from "../snackbar/SnackbarManager";
import { removePhotos } from "./removePhotos";

/**
 * Pictures come in many kinds, of which every device shows this one. Takes the picture away and gives it upright, at most
 * `size` pixels wide and high. Null for one that this device cannot read, which people are told.
 */
export const toJpeg = async (path: string, size: number, quality: number): Promise<string | null> => {
  try {
    const outputs = [{ width: size, height: size, filename: newId() }];
    const [picture] = await pictures.fit(path, outputs, quality);
    return picture ?? null;
  } catch (error) {
    logGeneral.error("PICTURE_NOT_READ", error);
    SnackbarManager.show(
      getFullDeviceText(error) ?? t("This device cannot read that picture. Try one in JPEG or PNG."),
    );
    return null;
  } finally {
    await removePhotos([path]);
  }
};
