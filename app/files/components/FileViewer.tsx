import { useEffect, useEffectEvent } from "react";
import { StyleSheet, View } from "react-native";
import { ErrorState, Loader, usePromisePortal, useTranslationListener } from "../../components";
import { t } from "../../core/translator";
import { device } from "../../platform/device";
import { OfficeView } from "../../platform/officeView";
import { type FileInfo, getFileKind } from "../fileInfo";
import { useSmartURI } from "../useSmartURI";
import { FileViewerModal } from "./FileViewerModal";
import { FullScreenButton } from "./FullScreenButton";
import type { ViewerProps } from "./types";
import { Viewer } from "./Viewer";

interface Props extends Omit<ViewerProps, "fileInfo" | "isFullScreen" | "onFullScreenPress"> {
  /** A file needs at least a name, an address or a content to be shown. */
  readonly fileInfo: FileInfo | null | undefined;
  readonly allowFullscreen?: boolean;
}

/** Viewers with a full-screen button of their own. */
const WITH_OWN_BUTTON: readonly string[] = ["html", "video", "image"];

/** Shows a company file whose address is known. */
export const FileViewer = ({ fileInfo, allowFullscreen = false, uri, ...rest }: Props) => {
  useTranslationListener();
  const { showPortal } = usePromisePortal();
  const isEmpty = !fileInfo || Object.keys(fileInfo).length === 0;
  const kind = getFileKind(fileInfo ?? {});
  const isUnsupported = kind === "office" && !OfficeView;

  const showFullScreen = () => {
    if (!fileInfo || isUnsupported || (kind === "video" && device.info.platform === "ios")) return;
    showPortal(FileViewerModal, { files: [fileInfo], openFileActions: () => {}, hideActionMenu: true });
  };
  const getContent = () => {
    if (isEmpty) return null;
    // Both are null while the file is on its way.
    if (fileInfo.fileURI === null && fileInfo.html === null) return <Loader />;
    return (
      <Viewer
        {...rest}
        fileInfo={fileInfo}
        uri={uri ?? fileInfo.fileURI}
        onFullScreenPress={allowFullscreen ? showFullScreen : undefined}
      />
    );
  };
  return (
    <View style={styles.place}>
      {getContent()}
      {allowFullscreen && !isUnsupported && !WITH_OWN_BUTTON.includes(kind) && (
        <FullScreenButton disabled={isEmpty} onPress={showFullScreen} />
      )}
    </View>
  );
};

/** Shows a company file, and finds its address first: that of the copy on the device, or of the server. */
export const FileViewerWithURIResolver = (props: Props) => {
  const { uri, uriResolverDetails } = useSmartURI({ uri: props.uri });
  const { loading, error, reload } = uriResolverDetails;
  const { onError } = props;
  const tellError = useEffectEvent(() => onError?.());
  useEffect(() => {
    if (error) tellError();
  }, [error]);
  if (loading) return <Loader delay={300} />;
  if (error) return <ErrorState header={t("This file could not be loaded")} onRetry={reload} />;
  return <FileViewer {...props} uri={uri} />;
};

// Fills a place that has a height. Otherwise it is as high as its content.
const styles = StyleSheet.create({ place: { flexGrow: 1, flexShrink: 1, alignSelf: "stretch" } });
