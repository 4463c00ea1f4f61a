import { Loader, type PopupProps } from "../components";
import { PreviewPhoto } from "../components/photo";
import { DialogFrame } from "../components/portal/Layer";
import { useEndWhenClosed } from "../components/portal/useEndWhenClosed";
import { t } from "../core/translator";
import { useSmartURI } from "./useSmartURI";

interface Props extends PopupProps<{ readonly filePath: string }> {
  readonly filePath: string;
  /** Finds the photo where it isn't on the device yet. */
  readonly fileId?: string;
}

/** Draws on a photo over the whole screen. Cancelled when nothing was drawn. */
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
