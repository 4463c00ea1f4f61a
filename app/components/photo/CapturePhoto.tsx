import { type Ref, useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import type { OutputImage } from "../../platform/camera";
import { Button } from "../Button";
import { Camera, type CameraRef } from "../camera/Camera";
import type { CameraType } from "../camera/constants";
import { IconButton } from "../IconButton";
import { layoutMetrics, lightTheme } from "../theme";
import { Touchable } from "../Touchable";

interface Props {
  readonly getCamera: Ref<CameraRef>;
  readonly output?: readonly OutputImage[];
  readonly closeCameraModal: () => void;
  readonly takePicture: () => void;
  readonly swapCamera: () => void;
  /** The camera that is on first. */
  readonly direction?: CameraType;
  /** Records a film in place of a photo, and whether it is recording now. The shutter begins and ends it. */
  readonly film?: "off" | "on";
  /** A picture is being taken. */
  readonly isBusy?: boolean;
}

/** The live picture with a shutter. Who shows it takes the picture through `getCamera`. */
export const CapturePhoto = ({
  getCamera,
  output,
  closeCameraModal,
  takePicture,
  swapCamera,
  direction,
  film,
  isBusy = false,
}: Props) => {
  // Some cameras take seconds until they show something.
  const [isReady, setIsReady] = useState(false);
  const isWaiting = isBusy || !isReady;
  return (
    <View style={styles.screen}>
      <Camera
        ref={getCamera}
        type={direction}
        outputImages={output}
        forFilms={film !== undefined}
        onReady={() => setIsReady(true)}
      />
      <View style={styles.footer}>
        <View style={styles.side}>
          <Button asLink type="white" onPress={closeCameraModal}>
            {t("Cancel")}
          </Button>
        </View>
        <Touchable
          activeOpacity={0.5}
          aria-label={
            film === undefined
              ? t("Take Picture")
              : film === "on"
                ? t("Stop recording")
                : t("Start recording")
          }
          aria-busy={isWaiting}
          disabled={isWaiting}
          onPress={takePicture}
          style={[styles.shutter, isWaiting && styles.busy]}
        >
          <View style={[styles.disc, film && styles.red, film === "on" && styles.square]} />
        </Touchable>
        <View style={[styles.side, styles.end]}>
          <IconButton
            iconName="cached"
            size={45}
            color={colors.white1}
            accessibilityLabel={t("Swap Camera")}
            onPress={swapCamera}
          />
        </View>
      </View>
    </View>
  );
};

const { colors } = lightTheme;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.black2 },
  footer: {
    position: "absolute",
    bottom: 0,
    width: "100%",
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    paddingVertical: layoutMetrics.padding.lg,
    paddingHorizontal: layoutMetrics.padding.xlg,
    // A dark background, so that the text is readable on any picture.
    backgroundColor: "#00000099",
    pointerEvents: "box-none",
  },
  // Of one width, so that the shutter is in the middle.
  side: { flex: 1, alignItems: "flex-start", pointerEvents: "box-none" },
  end: { alignItems: "flex-end" },
  shutter: {
    width: 80,
    height: 80,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 40,
    backgroundColor: "rgba(255,255,255,0.3)",
  },
  busy: { opacity: 0.5 },
  red: { backgroundColor: colors.red500 },
  square: { width: 36, height: 36, borderRadius: 6 },
  disc: { width: 50, height: 50, borderRadius: 25, backgroundColor: colors.white1 },
});
