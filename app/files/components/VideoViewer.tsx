/*
 * Plays a film through VideoController until that reports an error, and then shows a message with
 * a save button in its place. The failure is never reset here, so a new try needs a new mount,
 * which Viewer brings about when the file's version changes.
 */
import { useState } from "react";
import { t } from "../../core/translator";
import { device } from "../../platform/device";
import { SaveFileButton } from "./SaveFileButton";
import type { ViewerProps } from "./types";
import { VideoController } from "./video/VideoController";
import { ViewerMessage } from "./ViewerMessage";

interface Props extends ViewerProps {
  readonly disableFullScreen?: boolean;
}

export const VideoViewer = ({
  fileInfo,
  uri,
  responsive,
  maxHeight,
  autoplay,
  disableFullScreen,
  onFullScreenPress,
  onError,
}: Props) => {
  const [hasFailed, setHasFailed] = useState(false);
  if (hasFailed)
    return (
      <ViewerMessage description={t("This video cannot be played on this device.")}>
        <SaveFileButton fileInfo={fileInfo} uri={uri} />
      </ViewerMessage>
    );
  return (
    <VideoController
      uri={uri}
      responsive={responsive}
      maxHeight={maxHeight}
      autoplay={autoplay}
      disableFullScreen={disableFullScreen}
      // iOS has a full screen of its own for films.
      onFullScreenPress={device.info.platform === "ios" ? undefined : onFullScreenPress}
      onError={(error) => {
        // The controller is unmounted by this, and the parent still hears of the error through its
        // own onError.
        setHasFailed(true);
        onError?.(error);
      }}
    />
  );
};
