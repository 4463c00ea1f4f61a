import { Loader, type PopupProps } from "../components";
import { PreviewPhoto } from "../components/photo";
import { DialogFrame } from "../components/portal/Layer";
import { useEndWhenClosed } from "../components/portal/useEndWhenClosed";
import { t } from "../core/translator";
import { useSmartURI } from "./useSmartURI";

interface Props extends PopupProps<{ readonly filePath: string }> {
  readonly filePath: string;
  /** Needed to load a photo that isn't on the device. */
  readonly fileId?: string;
}

/** Lets people draw on a photo, over the whole screen. Completes as cancelled when they have drawn nothing. */
export const PhotoEditModal = ({ filePath, fileId, open, cancel, complete }: Props) => {
  const { uri, uriResolverDetails } = useSmartURI({ uri: filePath, fileId, cacheEnabled: true });
  useEndWhenClosed({ open, cancel });
  const path = uri?.startsWith("file://") ? uri.slice("file://".length) : undefined;
  return (
    <DialogFrame accessibilityLabel={t("Edit photo")} onDismiss={cancel}>
      {path === undefined && !uriResolverDetails.error ? (
        <Loader />
      ) : (
        <PreviewPhoto
          path={path ?? ""}
          closePreviewPhoto={cancel}
          savePicture={([drawn = path]) =>
            drawn === undefined || drawn === path ? cancel() : complete({ filePath: drawn })
          }
        />
      )}
    </DialogFrame>
  );
};
