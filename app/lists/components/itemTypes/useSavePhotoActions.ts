import { useMemo } from "react";
import { useDispatch } from "react-redux";
import { addToast } from "../../../core/toaster";
import { t } from "../../../core/translator";
import type { CommitChange } from "../../saving/types";

interface Config {
  readonly commit: CommitChange;
  /** The photos that the item has. */
  readonly resultCompanyFiles: readonly { readonly id: string }[] | null | undefined;
}

interface PhotoActions {
  readonly onTakePhoto: () => Promise<void>;
  readonly onUploadPhoto: () => Promise<void>;
}

/** Adds photos to an item, from the camera or from the gallery. */
export const useSavePhotoActions = (_config: Config): PhotoActions => {
  const dispatch = useDispatch();
  return useMemo(() => {
    const explain = async () => {
      dispatch(addToast({ content: t("Photos cannot be added in this version yet.") }));
    };
    return { onTakePhoto: explain, onUploadPhoto: explain };
  }, [dispatch]);
};
