import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { Annotate, type AnnotateHandle } from "../../platform/annotate";
import type { OutputImage } from "../../platform/camera";
import { Button } from "../Button";
import { CameraMessage } from "../camera/CameraMessage";
import { layoutMetrics, lightTheme, useDimensions } from "../theme";
import { useKeptOpen } from "../useUnsaved";
import { AnnotateColorPicker } from "./AnnotateColorPicker";
import { PhotoFrame } from "./PhotoFrame";
import { useSavePhotos } from "./useSavePhotos";

interface Props {
  /** The photo, or the sizes in which it was taken, of which the first is shown. */
  readonly path: string | readonly string[];
  /** How large a photo with lines on it is written. As `PHOTO_SIZE` without it. */
  readonly output?: readonly Omit<OutputImage, "filename">[];
  /** Offers to take another photo in its place. */
  readonly retakePicture?: () => void;
  /** Gets the given paths where nothing was drawn, and those of new files where something was. */
  readonly savePicture: (paths: readonly string[]) => void;
  readonly closePreviewPhoto: () => void;
}

export const PHOTO_SIZE = { width: 1920, height: 1920 } as const;
const LINE_WIDTH = 6;

/** Shows a photo, lets people draw on it, and keep it or not. */
export const PreviewPhoto = ({
  path,
  output = [PHOTO_SIZE],
  retakePicture,
  savePicture,
  closePreviewPhoto,
}: Props) => {
  const paths = typeof path === "string" ? [path] : path;
  const { isMobile } = useDimensions();
  const surface = useRef<AnnotateHandle>(null);
  const [color, setColor] = useState<string>(colors.red400);
  const [lines, setLines] = useState(0);
  const [isUnreadable, setIsUnreadable] = useState(false);
  const [names] = useState(() => output.map(() => newId()));
  useKeptOpen(lines > 0);

  const { save, isSaving } = useSavePhotos(async () => (await surface.current?.save()) ?? [], savePicture);

  return (
    <PhotoFrame
      close={closePreviewPhoto}
      retakePicture={retakePicture}
      save={() => (lines === 0 ? savePicture(paths) : void save())}
      isSaving={isSaving}
      isUnreadable={isUnreadable}
      controls={
        lines > 0 && (
          <View style={styles.btnGroupRight}>
            <Button asLink type="white" icon="undo" onPress={() => surface.current?.undo()}>
              {t("Undo")}
            </Button>
            <Button asLink type="white" onPress={() => surface.current?.clear()}>
              {t("Clear")}
            </Button>
          </View>
        )
      }
    >
      {isUnreadable ? (
        <CameraMessage header={t("The photo could not be read")} />
      ) : (
        <>
          <Annotate
            ref={surface}
            photo={(paths[0] ?? "").replace("file://", "")}
            lineProps={{ width: LINE_WIDTH, color }}
            outputImages={output.map((size, index) => ({ ...size, filename: names[index] ?? "" }))}
            accessibilityLabel={t("Photo. Draw on it with a finger or the mouse.")}
            onChange={setLines}
            onError={(error) => {
              logGeneral.error("PHOTO_NOT_READ", error);
              setIsUnreadable(true);
            }}
          />
          <View style={styles.pen}>
            <AnnotateColorPicker color={color} onColorChange={setColor} isMobile={isMobile} />
          </View>
        </>
      )}
    </PhotoFrame>
  );
};

const { colors } = lightTheme;
const { padding, margin } = layoutMetrics;

const styles = StyleSheet.create({
  pen: { position: "absolute", right: 0, bottom: 0, pointerEvents: "box-none" },
  btnGroupRight: {
    flexDirection: "row",
    gap: margin.sm,
    paddingHorizontal: padding.mini,
    borderRadius: layoutMetrics.borderRadius.sm,
    backgroundColor: "#00000099",
  },
});
