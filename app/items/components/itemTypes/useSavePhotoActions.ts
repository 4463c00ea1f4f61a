import { useEffect, useMemo, useRef } from "react";
import { useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import { AddMediaSheet } from "../../../components/photo";
import { getContextInfo } from "../../../core/context";
import { nowInSeconds } from "../../../core/time";
import { hasValue } from "../../../listEngine/answers/fieldsBuilder";
import type { PhotoChange } from "../../../listEngine/answers/photos";
import { isFeatureEnabled } from "../../../state/featureToggles";
import type { CommitChange } from "../../saving/types";
import {
  getUnsavedAnswer,
  giveUpAnswer,
  isSettled,
  keepAnswer,
  putAside,
  saveKept,
  whenSettled,
} from "../../saving/unsavedAnswers";

interface Config {
  readonly itemResultId: string;
  readonly commit: CommitChange;
}

export interface PhotoActions {
  readonly onTakePhoto: () => Promise<void>;
  readonly onUploadPhoto: () => Promise<void>;
  readonly onSavePhoto: (photos: readonly PhotoChange[]) => Promise<void>;
}

/** People can choose several photos at once, and add more to an answer. */
export const selectIsMultiPhotoEnabled = isFeatureEnabled(
  "MOBILE_HIDE_MULTIPLE_IMAGES_OPTION",
  "MOBILE_HIDE_MULTIPLE_IMAGES_OPTION_OVERRIDE",
);

/** Adds photos to an item, from the camera or the device, and changes them. */
export const useSavePhotoActions = ({ itemResultId, commit }: Config): PhotoActions => {
  const { ensureLoginAsync } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const multiple = useSelector(selectIsMultiPhotoEnabled);
  // The latest `commit`, since the item can change while the camera is open.
  const latest = useRef(commit);
  useEffect(() => {
    latest.current = commit;
  });

  return useMemo(() => {
    const onSavePhoto = async (added: readonly PhotoChange[]) => {
      // The author, who may have signed out by the time the photo before this one is written.
      const personId = getContextInfo().personId ?? undefined;
      // Waits for a photo that is being saved, and adds to one that has failed, so that neither is replaced. When it is
      // saved, only one of those that have waited goes on.
      while (!isSettled(itemResultId)) await whenSettled(itemResultId);
      const left = getUnsavedAnswer(itemResultId)?.changes;
      const photos = [...(left?.photos ?? []), ...added];
      const changes = { photos, completionTimestamp: nowInSeconds(), personId };
      const onAuditCancelled = () => giveUpAnswer(itemResultId);
      // Where photos stand beside an answer, that may still have to be saved.
      const onCompleted = () => {
        if (left && !left.photos && !left.isMarkedNA && hasValue(left)) putAside(itemResultId, left);
      };
      keepAnswer(itemResultId, changes, () => latest.current(changes, { onAuditCancelled, onCompleted }));
      saveKept(itemResultId);
    };

    const getPhotos = async (source: "camera" | "library") => {
      if (!(await ensureLoginAsync())) return;
      const { data } = await showPortalAsync(AddMediaSheet, { options: [source], multiple });
      if (data) await onSavePhoto([data].flat().map(({ path }) => ({ photoPath: path })));
    };

    return {
      onTakePhoto: () => getPhotos("camera"),
      onUploadPhoto: () => getPhotos("library"),
      onSavePhoto,
    };
  }, [itemResultId, ensureLoginAsync, showPortalAsync, multiple]);
};
