/*
 * Turns a fraction into an angle and shows it with plain borders, without any drawing library. A
 * full ring in `unfilledColor` lies below; above it, two clipping windows each show one half of a
 * rotated half ring.
 */
import { StyleSheet, View, type ViewStyle } from "react-native";
import { KEEPS_COLORS } from "./theme";
import { motion } from "./theme/motion";

interface Props {
  /** Between 0 and 1. */
  readonly progress: number;
  readonly color: string;
  readonly unfilledColor: string;
  readonly size?: number;
  readonly thickness?: number;
  /** Seconds in which the ring moves to a new progress. */
  readonly seconds?: number;
}

/** A ring that fills clockwise from the top. Two half rings turn behind the halves that show them. */
export const ProgressRing = ({
  progress,
  color,
  unfilledColor,
  size = 20,
  thickness = 5,
  seconds,
}: Props) => {
  // Degrees, held between 0 and 360. A progress of 0.75 gives 270: the right half is full and the
  // left one is half filled.
  const turn = Math.min(Math.max(progress, 0), 1) * 360;
  const ring: ViewStyle = { width: size, height: size, borderRadius: size / 2, borderWidth: thickness };
  // Absolute children are placed inside the border, so the window moves out by `thickness` to
  // cover it.
  const window: ViewStyle = { top: -thickness, width: size / 2, height: size };
  // Top and right borders together colour the arc from -45 to 135 degrees. Rotated by `turn - 135`
  // it ends exactly at `turn`: for 270 that is a rotation of 135, and the arc covers 90 to 270, of
  // which the left window shows 180 to 270.
  const turned = (degrees: number): ViewStyle => ({
    ...ring,
    borderColor: "transparent",
    borderTopColor: color,
    borderRightColor: color,
    transform: [{ rotate: `${degrees}deg` }],
    ...(seconds !== undefined &&
      motion({
        transitionProperty: "transform",
        transitionDuration: `${seconds}s`,
        transitionTimingFunction: "linear",
      })),
  });
  // The right half stops at 180 degrees, a rotation of 45. Its negative margin brings the right
  // side of the ring into the window.
  return (
    <View style={[ring, { borderColor: unfilledColor }, KEEPS_COLORS]}>
      {turn > 0 && (
        <View style={[styles.window, window, { right: -thickness }]}>
          <View style={[turned(Math.min(turn, 180) - 135), { marginLeft: -size / 2 }]} />
        </View>
      )}
      {turn > 180 && (
        <View style={[styles.window, window, { left: -thickness }]}>
          <View style={turned(turn - 135)} />
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ window: { position: "absolute", overflow: "hidden" } });
