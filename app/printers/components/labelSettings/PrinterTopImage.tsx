/*
 * Draws a printer with a reel coming out of it, in the proportions of the given label. `drawReel`
 * gives positions in its own units, and one scale turns them all into pixels, so that label, text
 * and marks stay aligned.
 */
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../../components";
import type { LabelSize } from "../../../peripherals/printers/labelSize";
import { LabelOrientation } from "../../../peripherals/printers/PrinterFields";
import { Drawing } from "../../../platform/drawing";
import { drawReel } from "./labelReel";

interface Props {
  readonly size: LabelSize;
  /**
   * Only `Normal` draws the text upright; null or a missing value turns it round like the inverted
   * direction.
   */
  readonly orientation?: string | null;
}

// Pixels.
const PRINTER_WIDTH = 240;
/**
 * The reel is fitted into this box without being stretched.
 */
const REEL_WIDTH = 180;
const REEL_HEIGHT = 300;

// Paper is white in both themes.
const PAPER = "#FFFFFF";
const BACKING = "#E6E6E6";
const INK = "#4A4A4A";

/** A part of the drawing, so it is not translated. */
const SAMPLE = "Example";

/** The printer from above, with one of its labels. */
export const PrinterTopImage = ({ size: { width, height = 1 }, orientation }: Props) => {
  const { colors } = useAppTheme();
  const reel = drawReel(width, height);
  // The tighter side decides. A 2x1 label gives a reel of 148 by 104, so the width limits it to
  // about 1.22; a 2x6 label gives 148 by 424, and the height limits it to about 0.71.
  const scale = Math.min(REEL_WIDTH / reel.width, REEL_HEIGHT / reel.height);
  // Takes units of the reel and gives pixels.
  const place = (x: number, y: number, wide: number, high: number) => ({
    position: "absolute" as const,
    left: x * scale,
    top: y * scale,
    width: wide * scale,
    height: high * scale,
  });
  const { label } = reel;
  const isUpright = orientation === LabelOrientation.Normal;
  return (
    <View aria-hidden style={styles.picture}>
      <View style={[styles.printer, { backgroundColor: colors.gray200, borderColor: colors.border }]} />
      <View style={{ width: reel.width * scale, height: reel.height * scale, backgroundColor: BACKING }}>
        <View style={[place(label.x, 0, label.width, 20), styles.nextLabel]} />
        <View style={[place(label.x, label.y, label.width, label.height), styles.label]}>
          <Text
            style={{
              color: INK,
              fontSize: reel.fontSize * scale,
              lineHeight: reel.fontSize * scale * 1.4,
              transform: [{ rotate: isUpright ? "0deg" : "180deg" }],
            }}
          >
            {SAMPLE}
          </Text>
        </View>
        <View style={StyleSheet.absoluteFill}>
          <Drawing strokes={reel.marks} color={INK} lineWidth={0.75} frame={reel} />
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  picture: { alignItems: "center" },
  printer: { width: PRINTER_WIDTH, height: 80, borderWidth: 2, borderRadius: 16 },
  nextLabel: { backgroundColor: PAPER, borderBottomLeftRadius: 8, borderBottomRightRadius: 8 },
  label: { alignItems: "center", justifyContent: "center", borderRadius: 8, backgroundColor: PAPER },
});
