import { useEffect, useEffectEvent } from "react";
import { StyleSheet } from "react-native";
import { getFullDeviceText } from "../../core/fullDevice";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { pictures } from "../../platform/pictures";
import { Loader } from "../Loader";
import type { PopupProps } from "../portal/host";
import { DialogFrame } from "../portal/Layer";
import { useEndWhenClosed } from "../portal/useEndWhenClosed";
import SnackbarManager from "../snackbar/SnackbarManager";
import { lightTheme } from "../theme";
import { CropPhoto, type Size } from "./CropPhoto";
import { PHOTO_SIZE } from "./PreviewPhoto";
import { removePhotos } from "./removePhotos";
import { useTemporaryPhoto } from "./useTemporaryPhoto";

interface Props extends PopupProps<{ readonly path: string }> {
  /** A picture of any kind and size, which is taken away. */
  readonly path: string;
  readonly size: Size;
}

/** Takes a picture away and gives it upright, and small enough to follow a finger. Null when it could not be read. */
const prepare = async (path: string): Promise<string | null> => {
  try {
    const [photo] = await pictures.fit(path, [{ ...PHOTO_SIZE, filename: newId() }], 0.95);
    return photo ?? null;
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

/** Cuts a picture that the device kept. Only what is given to `complete` is left behind. */
export const CropModal = ({ path, size, open, cancel, complete }: Props) => {
  const { photo, setPhoto } = useTemporaryPhoto();
  const fail = useEffectEvent(cancel);
  useEffect(() => {
    let isWanted = true;
    void prepare(path).then((prepared) => {
      if (!prepared) return isWanted && fail();
      return isWanted ? setPhoto(prepared) : removePhotos([prepared]);
    });
    return () => {
      isWanted = false;
    };
  }, [path, setPhoto]);

  useEndWhenClosed({ open, cancel });
  return (
    <DialogFrame accessibilityLabel={t("Choose a part of the photo")} onDismiss={cancel} style={styles.frame}>
      {photo ? (
        <CropPhoto
          path={photo}
          size={size}
          savePicture={(written) => complete({ path: written })}
          close={cancel}
        />
      ) : (
        <Loader color={lightTheme.colors.white1} />
      )}
    </DialogFrame>
  );
};

const styles = StyleSheet.create({ frame: { backgroundColor: lightTheme.colors.black2 } });
