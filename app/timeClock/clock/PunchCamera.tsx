/*
 * Shows the camera preview and lets the parent take a photo through a ref. On mounting it asks for
 * permission, and the answer decides between the preview and a message. Taking a photo is a race
 * between repeated tries and a time limit, so the caller gets a photo or null and a punch never
 * hangs on the camera.
 */
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { layoutMetrics, lightTheme } from "../../components";
import { askForCamera } from "../../components/camera/CameraAccess";
import { PERMISSION_RESULTS, type PermissionResult } from "../../components/camera/constants";
import { pause } from "../../core/async/pause";
import { logTimeclock } from "../../core/logging";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { type CameraHandle, CameraPreview } from "../../platform/camera";
import type { PunchPhoto } from "../records/punches";
import { CameraMessageBox } from "./CameraMessageBox";

export interface PunchCameraRef {
  /** Gives null if the camera takes no photo: the punch counts without it. */
  readonly takePhoto: () => Promise<PunchPhoto | null>;
}

const { GRANTED, UNDETERMINED, UNAVAILABLE } = PERMISSION_RESULTS;

const PHOTO_SIZE = 800;
const THUMBNAIL_SIZE = 150;

/**
 * Milliseconds. Some cameras need a second for their first picture and some never answer, while there may be a queue.
 */
const LONGEST_WAIT = 2500;
const PAUSE = 300;

const takePhoto = async (getCamera: () => CameraHandle | null): Promise<PunchPhoto | null> => {
  // One picture is asked for in two sizes, each under a new file name. The order matters: the
  // paths are read back as photo first, thumbnail second.
  const outputs = [PHOTO_SIZE, THUMBNAIL_SIZE].map((side) => ({
    width: side,
    height: side,
    filename: newId(),
  }));
  // Promise.race doesn't stop the loser. This flag keeps the loop from trying again once nobody
  // waits.
  let isAwaited = true;
  const take = async () => {
    // The handle is read anew for each try, because the preview may have gone or been replaced.
    // Without one the loop ends at once with null. If each try fails immediately, they start at 0,
    // 300, 600 and so on up to 2400 milliseconds, nine in all.
    for (let camera = getCamera(); camera && isAwaited; camera = getCamera())
      try {
        const [photoPath, thumbnailPath] = await camera.takePicture(outputs);
        // One path without the other counts as no photo, and there is no further try.
        return photoPath && thumbnailPath ? { photoPath, thumbnailPath } : null;
      } catch {
        await pause(PAUSE);
      }
    return null;
  };
  const giveUp = async () => {
    await pause(LONGEST_WAIT);
    isAwaited = false;
    return null;
  };
  const photo = await Promise.race([take(), giveUp()]);
  if (!photo) logTimeclock("PUNCH_WITHOUT_PHOTO");
  return photo;
};

/** Takes a photo of whoever clocks in or out. */
export const PunchCamera = ({ ref, size }: { readonly ref: Ref<PunchCameraRef>; readonly size: number }) => {
  const camera = useRef<CameraHandle>(null);
  const [permission, setPermission] = useState<PermissionResult>(UNDETERMINED);
  const [hasFailed, setHasFailed] = useState(false);

  useEffect(() => {
    // A failed request is treated like a missing camera, so the person still reads that clocking
    // works without a photo.
    askForCamera().then(setPermission, () => setPermission(UNAVAILABLE));
  }, []);

  // The inner function reads the ref at the moment of the photo, so it finds the preview that is
  // mounted then.
  useImperativeHandle(ref, () => ({ takePhoto: () => takePhoto(() => camera.current) }));

  // Nothing is shown while the permission is open; otherwise the message about a switched-off
  // camera would flash up first. After a failure the preview is unmounted, and restarting mounts a
  // new one.
  const getContent = () => {
    if (permission === UNDETERMINED) return null;
    if (permission !== GRANTED)
      return (
        <CameraMessageBox
          message={
            permission === UNAVAILABLE
              ? t("This device has no camera. You can clock without a photo.")
              : t("The camera is switched off for Kevra. You can clock without a photo.")
          }
        />
      );
    if (hasFailed)
      return (
        <CameraMessageBox
          message={t("The camera gives no picture. You can clock without a photo.")}
          restartCamera={() => setHasFailed(false)}
        />
      );
    return (
      <CameraPreview
        ref={camera}
        facing="front"
        onError={(error) => {
          logTimeclock.error("CAMERA_FAILED", error);
          setHasFailed(true);
        }}
      />
    );
  };
  return <View style={[styles.frame, { width: size, height: size }]}>{getContent()}</View>;
};

const styles = StyleSheet.create({
  frame: {
    overflow: "hidden",
    borderRadius: layoutMetrics.borderRadius.med,
    // Dark in both themes, like the picture before it comes.
    backgroundColor: lightTheme.colors.black2,
  },
});
