import { useRef, useState } from "react";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import type { CameraRef } from "../camera/Camera";
import { CameraAccess } from "../camera/CameraAccess";
import type { PopupProps } from "../portal/host";
import { DialogFrame } from "../portal/Layer";
import { useIsForAll } from "../portal/PromisePortal";
import { useEndWhenClosed } from "../portal/useEndWhenClosed";
import SnackbarManager from "../snackbar/SnackbarManager";
import { useKeptOpen } from "../useUnsaved";
import { CapturePhoto } from "./CapturePhoto";
import { removePhotos } from "./removePhotos";
import { useIsThere } from "./useIsThere";

/** Records one film over the whole screen and gives its path. The file is the caller's then, to keep or to remove. */
export const VideoCaptureModal = ({ open, cancel, complete }: PopupProps<{ readonly path: string }>) => {
  const camera = useRef<CameraRef>(null);
  const [isFilming, setIsFilming] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  const isThere = useIsThere();
  // Nobody touches the screen while it films, so that whoever films may be signed out.
  useKeptOpen(isFilming);
  useIsForAll(isFilming);
  useEndWhenClosed({ open, cancel });

  const press = async () => {
    setIsBusy(true);
    try {
      if (isFilming) {
        const path = (await camera.current?.stopFilm()) ?? "";
        return isThere() ? complete({ path }) : await removePhotos([path]);
      }
      await camera.current?.startFilm();
      setIsFilming(true);
    } catch (error) {
      logGeneral.error("FILM_NOT_TAKEN", error);
      SnackbarManager.show(t("The video could not be recorded. Try again."));
      setIsFilming(false);
    }
    setIsBusy(false);
  };
  return (
    <DialogFrame accessibilityLabel={t("Record a video")} onDismiss={cancel}>
      <CameraAccess close={cancel}>
        <CapturePhoto
          getCamera={camera}
          film={isFilming ? "on" : "off"}
          isBusy={isBusy}
          takePicture={() => void press()}
          // Another camera would begin another film.
          swapCamera={() => !isFilming && camera.current?.swapCamera()}
          closeCameraModal={cancel}
        />
      </CameraAccess>
    </DialogFrame>
  );
};
