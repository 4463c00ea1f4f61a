import { useEffect, useMemo, useRef, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import { AddMediaSheet } from "../../../components/photo";
import { getId } from "../../../core/globalId";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { addToast } from "../../../core/toaster";
import { t } from "../../../core/translator";
import { dbManager } from "../../../database";
import type { PhotoChange } from "../../../listEngine/answers/photos";
import { isFeatureEnabled } from "../../../state/featureToggles";
import { addFilesToQueue } from "../../../sync/state/fileUpload";
import type { CommitChange, SavedItemResult } from "../../saving/types";
import { shrinkPhotos } from "./shrinkPhotos";

interface Config {
  readonly commit: CommitChange;
  /** The photos that the item has. */
  readonly resultCompanyFiles: readonly { readonly id: string }[] | null | undefined;
}

interface PhotoActions {
  /** Photos are made ready to be saved. */
  readonly isAdding: boolean;
  readonly onTakePhoto: () => Promise<void>;
  readonly onUploadPhoto: () => Promise<void>;
  readonly onSavePhoto: (photos: readonly PhotoChange[]) => void;
}

/** People can choose several photos at once, and add more to an answer. */
export const selectIsMultiPhotoEnabled = isFeatureEnabled(
  "MOBILE_HIDE_MULTIPLE_IMAGES_OPTION",
  "MOBILE_HIDE_MULTIPLE_IMAGES_OPTION_OVERRIDE",
);

/** The rows of the photos that a change has added, and of their small forms. */
async function readNewFiles(known: ReadonlySet<string>, saved: SavedItemResult | undefined) {
  const added = (saved?.resultCompanyFiles ?? []).filter(({ id }) => !known.has(id));
  const ids = added.flatMap(({ id, thumbnail }) => [getId(id) ?? [], getId(thumbnail?.id) ?? []].flat());
  if (ids.length === 0) return [];
  return dbManager.connections.read.getRepository("File").find({ where: { id: { in: ids } } });
}

/** Adds photos to an item, from the camera or from those that the device keeps, and changes them. */
export const useSavePhotoActions = ({ commit, resultCompanyFiles }: Config): PhotoActions => {
  const dispatch = useDispatch();
  const { ensureLoginAsync } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const multiple = useSelector(selectIsMultiPhotoEnabled);
  const [isAdding, setIsAdding] = useState(false);
  // The camera stays open for a while, in which the item can change.
  const latest = useRef({ commit, resultCompanyFiles });
  useEffect(() => {
    latest.current = { commit, resultCompanyFiles };
  });

  const actions = useMemo(() => {
    const onSavePhoto = (photos: readonly PhotoChange[]) => {
      const known = new Set(latest.current.resultCompanyFiles?.map(({ id }) => id));
      const onCompleted = ([saved]: readonly SavedItemResult[]) =>
        void readNewFiles(known, saved).then(
          (rows) => rows.length > 0 && dispatch(addFilesToQueue(rows)),
          // The next start finds them.
          (error: unknown) => logLists.error("PHOTOS_NOT_QUEUED", error),
        );
      latest.current.commit({ photos, completionTimestamp: nowInSeconds() }, { onCompleted });
    };

    const addPhotos = async (paths: readonly string[]): Promise<void> => {
      setIsAdding(true);
      const { photos, failed } = await shrinkPhotos(paths);
      setIsAdding(false);
      if (photos.length > 0) onSavePhoto(photos);
      if (failed.length === 0) return;
      const text = {
        one: "%{count} photo could not be saved.",
        other: "%{count} photos could not be saved.",
      };
      const buttons = [{ title: t("Try again"), onPress: () => void addPhotos(failed) }];
      dispatch(addToast({ content: t(text, { count: failed.length }), buttons }));
    };

    const getPhotos = async (source: "camera" | "library") => {
      if (!(await ensureLoginAsync())) return;
      const { data } = await showPortalAsync(AddMediaSheet, { options: [source], multiple });
      if (data) await addPhotos([data].flat().map(({ path }) => path));
    };

    return {
      onTakePhoto: () => getPhotos("camera"),
      onUploadPhoto: () => getPhotos("library"),
      onSavePhoto,
    };
  }, [dispatch, ensureLoginAsync, showPortalAsync, multiple]);
  return { ...actions, isAdding };
};
