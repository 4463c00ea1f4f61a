import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { Button } from "../Button";
import { IconButton } from "../IconButton";
import { layoutMetrics, lightTheme } from "../theme";

interface Props {
  readonly close: () => void;
  /** Drawn at the upper edge, beside the close button. */
  readonly controls?: ReactNode;
  /** Offers to take another photo in its place. */
  readonly retakePicture?: () => void;
  readonly save: () => void;
  readonly isSaving: boolean;
  readonly isUnreadable: boolean;
  readonly children: ReactNode;
}

/** The frame around a photo that somebody can still change before it is kept. */
export const PhotoFrame = ({
  close,
  controls,
  retakePicture,
  save,
  isSaving,
  isUnreadable,
  children,
}: Props) => (
  <View style={styles.previewContainer}>
    <View style={styles.imagePreview}>{children}</View>
    <View style={styles.annotateControls}>
      <IconButton
        iconName="close"
        size={layoutMetrics.icon.med}
        color={colors.white1}
        accessibilityLabel={t("Close")}
        onPress={close}
        style={styles.control}
      />
      {controls}
    </View>
    <View style={styles.previewFooter}>
      {retakePicture ? (
        <Button asLink type="white" onPress={retakePicture}>
          {t("Retake")}
        </Button>
      ) : (
        <View />
      )}
      <Button size="large" loading={isSaving} disabled={isSaving || isUnreadable} onPress={save}>
        {t("Save")}
      </Button>
    </View>
  </View>
);

const { colors } = lightTheme;
const { padding } = layoutMetrics;

const styles = StyleSheet.create({
  previewContainer: { flex: 1, backgroundColor: colors.black2 },
  imagePreview: { flex: 1, zIndex: 3, alignItems: "center", justifyContent: "center" },
  annotateControls: {
    position: "absolute",
    top: 0,
    width: "100%",
    zIndex: 10,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    padding: padding.mini,
    pointerEvents: "box-none",
  },
  control: { backgroundColor: "#00000099" },
  previewFooter: {
    width: "100%",
    zIndex: 5,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    paddingVertical: padding.mini,
    paddingHorizontal: padding.med,
    backgroundColor: "rgba(255, 255, 255, 0.2)",
  },
});
