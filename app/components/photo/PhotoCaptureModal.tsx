/*
 * Leads from the live camera to a look at the photo and then to the caller, all in one dialog.
 * `photo` decides what is shown: the camera while it is null, otherwise the crop view if a size
 * was given, or the preview. Taking sets it, retaking clears it, and keeping passes a path to
 * `complete`. Closing at any stage goes through `cancel`.
 */
import { useRef, useState } from "react";
import { getFullDeviceText } from "../../core/fullDevice";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import type { CameraRef } from "../camera/Camera";
import { CameraAccess } from "../camera/CameraAccess";
import type { CameraType } from "../camera/constants";
import type { PopupProps } from "../portal/host";
import { DialogFrame } from "../portal/Layer";
import { useEndWhenClosed } from "../portal/useEndWhenClosed";
import SnackbarManager from "../snackbar/SnackbarManager";
import { useKeptOpen } from "../useUnsaved";
import { CapturePhoto } from "./CapturePhoto";
import { CropPhoto, type Size } from "./CropPhoto";
import { PHOTO_SIZE, PreviewPhoto } from "./PreviewPhoto";
import { removePhotos } from "./removePhotos";
import { useIsThere } from "./useIsThere";
import { useTemporaryPhoto } from "./useTemporaryPhoto";

interface Props extends PopupProps<{ readonly path: string }> {
  /** The camera that is on first. */
  readonly direction?: CameraType;
  /** People choose a part of the photo, which is written in this size. */
  readonly crop?: Size;
}

/**
 * Takes one photo over the whole screen and gives its path. The file is the caller's then, to keep or to remove;
 * nothing else is left behind.
 */
export const PhotoCaptureModal = ({ direction, crop, open, cancel, complete }: Props) => {
  // Null while the camera isn't shown, which is why calls go through `?.`.
  const camera = useRef<CameraRef>(null);
  // The file name for the next picture.
  const [name, setName] = useState(newId);
  const [isBusy, setIsBusy] = useState(false);
  const { photo, setPhoto, giveAway } = useTemporaryPhoto();
  const isThere = useIsThere();
  // Applies once there is a photo that could be lost, not to the live camera alone.
  useKeptOpen(photo !== null);

  const takePicture = async () => {
    setIsBusy(true);
    try {
      const paths = (await camera.current?.takePicture()) ?? [];
      // The dialog can be closed during the wait. Nobody would then own the files, so they are
      // removed here, and no state is set any more.
      if (!isThere()) return await removePhotos(paths);
      // An empty list leaves null, and the camera simply stays.
      setPhoto(paths[0] ?? null);
    } catch (error) {
      logGeneral.error("PICTURE_NOT_TAKEN", error);
      SnackbarManager.show(getFullDeviceText(error) ?? t("The picture could not be taken. Try again."));
    }
    // Needed after success as well: `retake` brings the camera back, and its shutter would still
    // be disabled.
    setIsBusy(false);
  };
  const retake = () => {
    setPhoto(null);
    // With a name of its own, the new picture cannot collide with the file that is being given up.
    setName(newId());
  };
  const keep = (path: string) => {
    // Must come before `complete`, which ends the pop-up: a file still held as temporary could be
    // removed with it. The path is the photo itself or a newly written picture.
    giveAway(path);
    complete({ path });
  };

  useEndWhenClosed({ open, cancel });

  return (
    <DialogFrame accessibilityLabel={t("Take a photo")} onDismiss={cancel}>
      {photo && crop ? (
        <CropPhoto path={photo} size={crop} retakePicture={retake} savePicture={keep} close={cancel} />
      ) : photo ? (
        <PreviewPhoto
          path={photo}
          retakePicture={retake}
          savePicture={([path = photo]) => keep(path)}
          closePreviewPhoto={cancel}
        />
      ) : (
        <CameraAccess close={cancel}>
          <CapturePhoto
            getCamera={camera}
            output={[{ ...PHOTO_SIZE, filename: name }]}
            direction={direction}
            isBusy={isBusy}
            takePicture={() => void takePicture()}
            swapCamera={() => camera.current?.swapCamera()}
            closeCameraModal={cancel}
          />
        </CameraAccess>
      )}
    </DialogFrame>
  );
};
