import { ErrorState, Loader } from "../../components";
import { t } from "../../core/translator";
import { VideoViewer } from "../../files/components/VideoViewer";
import { useSmartURI } from "../../files/useSmartURI";

interface Props {
  /** The path of the file on the device, if it is known. */
  readonly uri?: string | null;
  readonly fileId?: string | null;
  readonly fileExtension?: string | null;
  /** The most height that it takes. Without it, it fills the screen already and has no button for that. */
  readonly height?: number;
}

/** Plays a film from the device or, if it isn't there, from the server. */
export const SmartVideoPlayer = ({ uri, fileId, fileExtension = "mp4", height }: Props) => {
  const { uri: address, uriResolverDetails } = useSmartURI({ uri, fileId });
  const { error, missing, reload } = uriResolverDetails;
  if (missing) return <ErrorState header={t("This video is not uploaded yet")} onRetry={reload} />;
  if (error) return <ErrorState header={t("This video could not be loaded")} onRetry={reload} />;
  if (!address) return <Loader />;
  return (
    <VideoViewer
      fileInfo={{ fileExtension }}
      uri={address}
      autoplay
      disableFullScreen={!height}
      responsive={Boolean(height)}
      maxHeight={height}
    />
  );
};
