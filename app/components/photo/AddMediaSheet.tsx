import { useEffect, useEffectEvent } from "react";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { pictures } from "../../platform/pictures";
import type { PopupProps } from "../portal/host";
import SnackbarManager from "../snackbar/SnackbarManager";
import { PhotoCaptureModal } from "./PhotoCaptureModal";

interface Medium {
  /** A copy, which is the caller's to keep or to remove. */
  readonly path: string;
}

interface Props extends PopupProps<Medium | readonly Medium[]> {
  /** From where it comes. */
  readonly options: readonly ["camera" | "library"];
  /** Several pictures can be chosen from the library. */
  readonly multiple?: boolean;
}

/** Gets a picture from the camera or from those that the device keeps. */
export const AddMediaSheet = ({ options: [source], multiple = false, ...popup }: Props) =>
  source === "camera" ? <PhotoCaptureModal {...popup} /> : <Library {...popup} multiple={multiple} />;

/** The system's own chooser, which stands above everything by itself. */
const Library = ({ multiple, cancel, complete }: Omit<Props, "options"> & { readonly multiple: boolean }) => {
  const choose = useEffectEvent(async () => {
    try {
      const chosen = (await pictures.choose({ multiple })).map((path) => ({ path }));
      const [first] = chosen;
      if (first) return complete(multiple ? chosen : first);
    } catch (error) {
      logGeneral.error("PICTURES_NOT_READ", error);
      SnackbarManager.show(t("The pictures could not be read. Try again."));
    }
    cancel();
  });
  useEffect(() => void choose(), []);
  return null;
};
