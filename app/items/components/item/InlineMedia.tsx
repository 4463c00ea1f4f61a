/*
 * Shows an item's file inside its row and settles how much room it takes in each state.
 * InlineMedia decides whether there is anything to show; Media then combines three facts, whether
 * the file has an address or html, whether the device is online and whether an error occurred.
 * Both the content and the height of the box follow from these. An error comes either from the
 * check on the device's storage or from the viewer.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { EmptyState, Loader } from "../../../components";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { FileViewerWithURIResolver } from "../../../files/components/FileViewer";
import type { FileInfo } from "../../../files/fileInfo";
import { checkIsRemoteURI } from "../../../files/fileReference";
import { useIsOffline } from "../../../graphql/client";
import { files } from "../../../platform/files";

interface Props {
  readonly file: FileInfo | null | undefined;
  readonly visible: boolean;
}

/** The file of an item, shown in its row. */
export const InlineMedia = ({ file, visible }: Props) => visible && file && <Media file={file} />;

/** Documents get a fixed height, since they have none of their own. */
const WITH_FIXED_HEIGHT: readonly string[] = ["pdf", "html", "txt"];
const FIXED_HEIGHT = 300;
/**
 * Caps tall pictures, both while their room is kept free and once they are drawn.
 */
const MOST_HEIGHT = 600;

const Media = ({ file }: { readonly file: FileInfo }) => {
  const styles = useDynamicStyleSheet(sheet);
  const isOnline = !useIsOffline();
  const [hasError, setHasError] = useState(false);
  // An item's file may consist of html alone, so it counts as loaded without a fileURI.
  const { fileURI, html, fileExtension, width, height } = file;
  const isLoaded = Boolean(fileURI || html);
  // The picture has its room before it arrives, so that nothing moves away under a finger.
  const hasRoom = Boolean(width && height) && !hasError && (isLoaded || isOnline);

  useEffect(() => {
    // A remote address can't be looked up in the device's storage; there the viewer's onError has
    // to report a failure.
    if (!fileURI || checkIsRemoteURI(fileURI)) return;
    // The lookup may finish after the row is gone or has another file. The cleanup clears this
    // flag, so a late answer about the old file doesn't mark the new one as broken.
    let isShown = true;
    // The file may have been deleted since its download, to make room on the device.
    void files.exists(fileURI).then((exists) => isShown && !exists && setHasError(true));
    return () => void (isShown = false);
  }, [fileURI]);

  // The error is checked first, because a file deleted from the device still has its fileURI and
  // would otherwise go to the viewer.
  const getContent = () => {
    if (hasError)
      return (
        <EmptyState
          icon="video-off-outline"
          header={t("Cannot display video")}
          caption={t("There was an error displaying your video.")}
        />
      );
    if (isLoaded)
      return (
        <FileViewerWithURIResolver
          fileInfo={file}
          uri={fileURI}
          maxHeight={MOST_HEIGHT}
          responsive={!hasRoom}
          allowFullscreen
          autoplay={false}
          disablePinchZoom
          onError={() => setHasError(true)}
        />
      );
    return isOnline ? (
      <Loader />
    ) : (
      <EmptyState
        icon="sync"
        header={t("Cannot display media")}
        caption={t("This media has not finished downloading.")}
      />
    );
  };
  const getRoom = () => {
    // A file of 1200 by 800 gets a ratio of 1.5, so a box 300 wide is 200 high before and after
    // the picture arrives.
    if (hasRoom) return { aspectRatio: Number(width) / Number(height), maxHeight: MOST_HEIGHT };
    // Without known measurements, documents and files still on their way get the fixed height.
    // Otherwise false adds no style, and the content sets the height.
    return (WITH_FIXED_HEIGHT.includes(fileExtension ?? "") || (!isLoaded && isOnline)) && styles.fixed;
  };
  return <View style={[styles.box, getRoom()]}>{getContent()}</View>;
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    box: {
      alignSelf: "stretch",
      overflow: "hidden",
      margin: layoutMetrics.margin.xlg,
      borderWidth: 1,
      borderRadius: 12,
      borderColor: colors.divider,
    },
    fixed: { height: FIXED_HEIGHT },
  });
