/*
 * Turns a file's address into one that can be loaded and shows the picture in a frame that takes
 * on its shape. The frame has a provisional height until the image reports its size. Failures
 * reach onError in two ways: from an effect when the address can't be resolved, and straight from
 * the image when loading fails.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Loader, Text, useAppTheme } from "../../../components";
import { ResolveUriImage } from "../../../components/image/ResolveUriImage";
import { t } from "../../../core/translator";
import { useSmartURI } from "../../../files/useSmartURI";

/** A company file, as screens query it. */
export interface FileInfo {
  readonly name?: string | null;
  readonly fileExtension?: string | null;
  /** The copy on the device. */
  readonly fileURI?: string | null;
  readonly html?: string | null;
}

interface Props {
  readonly fileInfo: FileInfo;
  readonly uri: string | null | undefined;
  readonly maxHeight?: number;
  /** As high as its width allows. */
  readonly responsive?: boolean;
  readonly allowFullscreen?: boolean;
  readonly autoplay?: boolean;
  readonly disablePinchZoom?: boolean;
  readonly onError?: (error?: unknown) => void;
}

/**
 * Compared exactly as written here: lower case and without a dot. A file without an extension is
 * looked up as "" and gets the message.
 */
const IMAGES: readonly string[] = ["gif", "jpg", "jpeg", "png"];

/** Shows a company file by its kind. Pictures so far; the others say so. */
export const FileViewerWithURIResolver = ({ fileInfo, uri, maxHeight, onError }: Props) => {
  const { colors } = useAppTheme();
  const { uri: address, uriResolverDetails } = useSmartURI({ uri });
  // Undefined until the image has loaded, which is what keeps the waiting style on the frame.
  const [ratio, setRatio] = useState<number>();
  // An effect event sees the newest onError without being a dependency. Callers may thus pass a
  // fresh arrow function on each render, and the effect still runs only when the error changes.
  const reportError = useEffectEvent(() => onError?.());
  const { loading, error } = uriResolverDetails;
  useEffect(() => {
    if (error) reportError();
  }, [error]);

  if (!IMAGES.includes(fileInfo.fileExtension ?? ""))
    return (
      <Text variant="body2" style={[styles.message, { color: colors.textMuted }]}>
        {t("%{name} cannot be shown in this version yet.", { name: fileInfo.name ?? t("This file") })}
      </Text>
    );
  // The frame's shape follows the loaded picture: 400 by 200 gives a ratio of 2. If both sides are
  // reported as 0 the division gives NaN, and `|| 1` makes the frame square instead.
  return (
    <View
      style={[styles.frame, { maxHeight }, ratio === undefined ? styles.waiting : { aspectRatio: ratio }]}
    >
      {loading && <Loader />}
      <ResolveUriImage
        uri={address}
        accessibilityLabel={fileInfo.name ?? undefined}
        resizeMode="contain"
        onLoad={({ nativeEvent: { source } }) => setRatio(source.width / source.height || 1)}
        onError={onError}
        style={styles.image}
      />
    </View>
  );
};

/**
 * The image is positioned absolutely and adds no height, so the frame would collapse without
 * either minHeight or the aspect ratio.
 */
const styles = StyleSheet.create({
  frame: { width: "100%", alignSelf: "center" },
  waiting: { minHeight: 200 },
  image: { position: "absolute", inset: 0 },
  message: { padding: 24, textAlign: "center" },
});
