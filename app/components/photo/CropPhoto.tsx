import { useState } from "react";
import { StyleSheet, View, type ViewStyle } from "react-native";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { pictures } from "../../platform/pictures";
import { CameraMessage } from "../camera/CameraMessage";
import { IconButton } from "../IconButton";
import { ResolveUriImage } from "../image/ResolveUriImage";
import { useZoom } from "../image/useZoom";
import { FOCUS_RING_INSIDE, layoutMetrics, lightTheme } from "../theme";
import { PhotoFrame } from "./PhotoFrame";
import { useSavePhotos } from "./useSavePhotos";

export interface Size {
  readonly width: number;
  readonly height: number;
}

interface Props {
  /** The photo. Its file is not changed. */
  readonly path: string;
  /** The size of the new picture. */
  readonly size: Size;
  readonly retakePicture?: () => void;
  readonly savePicture: (path: string) => void;
  readonly close: () => void;
}

/** Lets people move and enlarge a photo until what they want of it is in the circle. The square around that is kept. */
export const CropPhoto = ({ path, size, retakePicture, savePicture, close }: Props) => {
  const [area, setArea] = useState<Size>({ width: 0, height: 0 });
  const [ratio, setRatio] = useState<number | null>(null);
  const [isUnreadable, setIsUnreadable] = useState(false);

  const side = Math.max(1, Math.min(area.width, area.height) - 2 * MARGIN);
  const left = (area.width - side) / 2;
  const top = (area.height - side) / 2;
  // Measured in diameters of the circle, so that the same part of the photo is shown after the device was turned.
  const picture = { width: Math.max(1, ratio ?? 1), height: Math.max(1, 1 / (ratio ?? 1)) };
  const { zoom, zoomIn, zoomOut, handlers } = useZoom({
    width: 1,
    height: 1,
    picture,
    left,
    top,
    unit: side,
  });
  const [width, height] = [picture.width * zoom.scale, picture.height * zoom.scale];

  const { save, isSaving } = useSavePhotos(
    async () => {
      const part = { left: -zoom.x / width, top: -zoom.y / height, width: 1 / width, height: 1 / height };
      return [await pictures.crop(path, part, { ...size, filename: newId() })];
    },
    ([written = ""]) => savePicture(written),
  );

  return (
    <PhotoFrame
      close={close}
      retakePicture={retakePicture}
      save={() => void save()}
      isSaving={isSaving}
      isUnreadable={isUnreadable || ratio === null}
    >
      {isUnreadable ? (
        <CameraMessage header={t("The photo could not be read")} />
      ) : (
        <>
          <View
            {...handlers}
            role="group"
            aria-label={t("Photo. Move it with the arrow keys, enlarge it with plus and minus.")}
            tabIndex={0}
            onLayout={({ nativeEvent: { layout } }) => setArea(layout)}
            style={styles.area}
          >
            <ResolveUriImage
              uri={path}
              onLoad={({ nativeEvent: { source } }) => setRatio(source.width / source.height)}
              onError={(error) => {
                logGeneral.error("PHOTO_NOT_READ", error);
                setIsUnreadable(true);
              }}
              style={[
                styles.picture,
                {
                  left: left + zoom.x * side,
                  top: top + zoom.y * side,
                  width: width * side,
                  height: height * side,
                },
              ]}
            />
            <View
              style={[
                styles.shade,
                { left: left - SHADE, top: top - SHADE, width: side + 2 * SHADE, height: side + 2 * SHADE },
              ]}
            >
              <View style={styles.circle} />
            </View>
          </View>
          <View style={styles.buttons}>
            <IconButton
              iconName="plus"
              color={colors.white1}
              accessibilityLabel={t("Larger")}
              onPress={zoomIn}
              style={styles.button}
            />
            <IconButton
              iconName="minus"
              color={colors.white1}
              accessibilityLabel={t("Smaller")}
              onPress={zoomOut}
              style={styles.button}
            />
          </View>
        </>
      )}
    </PhotoFrame>
  );
};

/** Between the circle and the nearest edges. */
const MARGIN = 16;
/** Wide enough to darken everything around the circle on the largest screen. */
const SHADE = 3000;
const { colors } = lightTheme;

const styles = StyleSheet.create({
  area: {
    position: "absolute",
    inset: 0,
    overflow: "hidden",
    userSelect: "none",
    ...FOCUS_RING_INSIDE,
    ...({ touchAction: "none", cursor: "move" } as unknown as ViewStyle),
  },
  // Picture and shade are below the ring that shows the focus.
  picture: { position: "absolute", zIndex: -1, pointerEvents: "none" },
  shade: {
    position: "absolute",
    zIndex: -1,
    borderWidth: SHADE,
    borderRadius: 2 * SHADE,
    borderColor: "#000000A0",
    pointerEvents: "none",
  },
  // A white edge, which can be seen on a dark photo too.
  circle: { flex: 1, borderWidth: 2, borderRadius: SHADE, borderColor: colors.white1 },
  buttons: {
    position: "absolute",
    right: layoutMetrics.padding.mini,
    bottom: layoutMetrics.padding.mini,
    gap: layoutMetrics.margin.sm,
  },
  button: { backgroundColor: "#00000099" },
});
