/*
 * Draws one photo as a tile that can be pressed, with an overlay until the photo is ready. The id
 * decides which overlay: without one the photo counts as being processed, and with one the store
 * is asked whether its file is still uploading. A tile that stands alone is wide and has words in
 * its overlay, while tiles among others show the icon without words.
 */
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { Touchable } from "../../../components";
import { SmartImageStatusOverlay } from "../../../components/image/SmartImageStatusOverlay";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import { getId } from "../../../core/globalId";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { SmartImage } from "../../../files/SmartImage";
import { selectIsFileUploading } from "../../../sync/state/fileUpload";

/** A photo of an answer, as screens query it. */
export interface ShownPhoto {
  readonly id: string;
  readonly fileURI?: string | null;
  /**
   * The tile prefers the id and address of the thumbnail, and falls back to those of the photo
   * itself.
   */
  readonly thumbnail?: { readonly id: string; readonly fileURI?: string | null } | null;
}

interface Props {
  /** Missing while the photo is being saved. */
  readonly photo: ShownPhoto | null | undefined;
  readonly hasMultiplePhotos: boolean;
  readonly onPress: () => void;
}

/** A small photo, which shows while it is processed and uploaded. */
export const PhotoItem = ({ photo, hasMultiplePhotos, onPress }: Props) => {
  // The upload is followed under the photo's own id, even where the tile draws the thumbnail.
  const fileId = photo?.id ?? photo?.thumbnail?.id;
  return (
    <Touchable
      aria-label={t("Item photo result")}
      onPress={onPress}
      style={[styles.tile, hasMultiplePhotos ? styles.one : styles.only]}
    >
      <SmartImage
        fileId={photo?.thumbnail?.id ?? fileId}
        uri={photo?.thumbnail?.fileURI ?? photo?.fileURI}
        cacheEnabled
        overlay={useOverlay(fileId, !hasMultiplePhotos)}
        style={styles.image}
      />
    </Touchable>
  );
};

/** Undefined when the photo is neither processed nor uploaded: the image then shows its own state. */
const useOverlay = (fileId: string | undefined, hasText: boolean) => {
  const { colors } = useAppTheme();
  // Runs before the returns below, because React needs the same hooks in the same order on each
  // render, also while there is no id yet.
  const isUploading = useSelector((state: State) => selectIsFileUploading(state, getId(fileId) ?? ""));
  if (!fileId)
    return (
      <SmartImageStatusOverlay
        loading
        iconName="cloud-upload"
        text={hasText ? t("Processing file...") : undefined}
      />
    );
  if (!isUploading) return undefined;
  return (
    <SmartImageStatusOverlay
      loading
      iconName="arrow-up-bold"
      text={hasText ? t("Uploading photo...") : undefined}
      overlayColor={`${colors.surface}66`}
    />
  );
};

const styles = StyleSheet.create({
  tile: { height: 80, overflow: "hidden", borderRadius: layoutMetrics.borderRadius.sm },
  one: { width: 80, margin: 4 },
  only: { width: 288, maxWidth: "100%" },
  image: { flex: 1 },
});
