import { useEffect, useEffectEvent } from "react";
import { StyleSheet } from "react-native";
import { t } from "../../core/translator";
import { Loader } from "../Loader";
import type { PopupProps } from "../portal/host";
import { DialogFrame } from "../portal/Layer";
import { useEndWhenClosed } from "../portal/useEndWhenClosed";
import { lightTheme } from "../theme";
import { CropPhoto, type Size } from "./CropPhoto";
import { removePhotos } from "./removePhotos";
import { toJpeg } from "./toJpeg";
import { useTemporaryPhoto } from "./useTemporaryPhoto";

interface Props extends PopupProps<{ readonly path: string }> {
  /** A picture of any kind and size, whose file is removed. */
  readonly path: string;
  readonly size: Size;
}

/** Pixels: small enough for the picture to follow a finger. */
const SIZE = 1920;
const QUALITY = 0.95;

/** Cuts a picture that the device kept. Only what is given to `complete` is left behind. */
export const CropModal = ({ path, size, open, cancel, complete }: Props) => {
  const { photo, setPhoto } = useTemporaryPhoto();
  const fail = useEffectEvent(cancel);
  useEffect(() => {
    let isWanted = true;
    void toJpeg(path, SIZE, QUALITY).then((prepared) => {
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
