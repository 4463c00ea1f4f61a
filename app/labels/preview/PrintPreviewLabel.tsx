import { memo } from "react";
import { Image, StyleSheet, View } from "react-native";
import { Loader, RAISED } from "../../components";
import { useFileAddress } from "../../components/useFileAddress";
import { logLabels } from "../../core/logging";
import { t } from "../../core/translator";
import { type ColorMatrix, TintedPicture } from "../../platform/tintedPicture";
import type { LabelBox } from "./labelBox";

/** Makes white transparent, and keeps black. */
const WHITE_TO_TRANSPARENT_MATRIX: ColorMatrix = [
  [1, 0, 0, 0, 0],
  [0, 1, 0, 0, 0],
  [0, 0, 1, 0, 0],
  [-1, -1, -1, 0, 1],
];

/** Milliseconds before a loader shows. Most labels are drawn sooner. */
const LOADER_DELAY = 300;

interface Props {
  readonly isLoading: boolean;
  /** A data address. */
  readonly imageUri?: string;
  readonly box: LabelBox;
  /** A file with what is already printed on the paper. */
  readonly backgroundUri?: string;
}

/** Memoised, so that the label isn't drawn again while people move it. */
export const PrintPreviewLabel = memo(({ isLoading, imageUri, box, backgroundUri }: Props) => {
  const { width, height, paddings } = box;
  const background = useFileAddress(backgroundUri, (error) =>
    logLabels.error("PREVIEW_BACKGROUND_MISSING", error),
  );
  const printed = {
    width: width - paddings.paddingLeft - paddings.paddingRight,
    height: height - paddings.paddingTop - paddings.paddingBottom,
  };
  return (
    <View
      aria-label={t("Print Preview Label")}
      role="img"
      style={[styles.label, { width, height }, paddings]}
    >
      {background && (
        <Image
          source={{ uri: background }}
          resizeMode="contain"
          style={[StyleSheet.absoluteFill, styles.paper]}
        />
      )}
      {imageUri && backgroundUri && (
        <View style={printed}>
          <TintedPicture {...printed} uri={imageUri} matrix={WHITE_TO_TRANSPARENT_MATRIX} />
        </View>
      )}
      {imageUri && !backgroundUri && !isLoading && (
        <Image source={{ uri: imageUri }} resizeMode="contain" style={printed} />
      )}
      {isLoading && (
        <View style={[StyleSheet.absoluteFill, styles.loader]}>
          <Loader delay={LOADER_DELAY} />
        </View>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  // White in every theme, like paper.
  label: { borderRadius: 10, backgroundColor: "white", ...RAISED, boxShadow: "0 3px 10px #00000040" },
  paper: { borderRadius: 10 },
  loader: { justifyContent: "center" },
});
