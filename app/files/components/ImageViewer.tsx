/*
 * Shows a picture, with a loader until it has loaded and a message if it fails. One state object
 * tells these apart: it is empty while loading, has a ratio afterwards, or has hasFailed. The
 * picture sits in a ZoomView unless zooming is disabled; then the whole picture becomes the full
 * screen button, provided there is a handler for it.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, Loader, Touchable, layoutMetrics } from "../../components";
import { ResolveUriImage } from "../../components/image/ResolveUriImage";
import { ZoomView } from "../../components/image/ZoomView";
import { t } from "../../core/translator";
import type { ViewerProps } from "./types";
import { ViewerMessage } from "./ViewerMessage";

export const ImageViewer = ({
  fileInfo,
  uri,
  responsive,
  maxHeight,
  disablePanZoom,
  disablePinchZoom,
  onFullScreenPress,
  onError,
}: ViewerProps) => {
  const [state, setState] = useState<{ readonly ratio?: number; readonly hasFailed?: boolean }>({});
  const { ratio, hasFailed } = state;
  if (hasFailed) return <ViewerMessage description={t("This picture could not be loaded.")} />;

  const name = fileInfo.name ?? t("Picture");
  // A source of 1600 by 800 gives the ratio 2. One of 0 by 0 gives NaN, which becomes 1, because a
  // falsy ratio would leave the loader on the picture.
  const image = (
    <ResolveUriImage
      uri={uri}
      accessibilityLabel={name}
      resizeMode="contain"
      onLoad={({ nativeEvent: { source } }) => setState({ ratio: source.width / source.height || 1 })}
      onError={(error) => {
        // From now on only the message is drawn, and nothing here resets it: another try needs a
        // new mount.
        setState({ hasFailed: true });
        onError?.(error);
      }}
      style={styles.image}
    />
  );
  const getContent = () => {
    const label = t("Show %{name} in full screen", { name });
    // One of the two flags is enough to leave out ZoomView altogether.
    if (disablePanZoom || disablePinchZoom)
      return onFullScreenPress ? (
        <Touchable aria-label={label} onPress={onFullScreenPress} style={styles.image}>
          {image}
          <View style={[styles.corner, styles.badge]}>
            <Icon name="arrow-expand" color="white" />
          </View>
        </Touchable>
      ) : (
        image
      );
    // Here the full screen button is a small one beside ZoomView, since a press on the picture
    // itself belongs to zooming.
    return (
      <>
        <ZoomView accessibilityLabel={name}>{image}</ZoomView>
        {onFullScreenPress && (
          <IconButton
            iconName="arrow-expand"
            color="white"
            accessibilityLabel={label}
            onPress={onFullScreenPress}
            style={[styles.corner, styles.badge]}
          />
        )}
      </>
    );
  };
  // The picture is positioned absolutely and gives the frame no height. Until the ratio is known,
  // 200 keeps the frame from collapsing; then a width of 300 with ratio 2 makes it 150 high, up to
  // maxHeight.
  const size = responsive
    ? { width: "100%" as const, maxHeight, ...(ratio ? { aspectRatio: ratio } : { minHeight: 200 }) }
    : { flex: 1 };
  return (
    <View style={[styles.frame, size]}>
      {getContent()}
      {!ratio && <Loader delay={300} containerStyle={styles.loader} />}
    </View>
  );
};

/**
 * The loader covers the whole frame but lets touches through to what lies below.
 */
const styles = StyleSheet.create({
  frame: { alignSelf: "stretch" },
  image: { position: "absolute", inset: 0 },
  corner: { position: "absolute", right: 8, bottom: 8 },
  // Dark behind the icon, to be visible on any picture.
  badge: { padding: layoutMetrics.padding.sm, borderRadius: 24, backgroundColor: "#00000080" },
  loader: { position: "absolute", inset: 0, pointerEvents: "none" },
});
