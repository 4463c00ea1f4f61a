import { StyleSheet, View } from "react-native";

interface Props {
  /** Between 0 and 1. */
  readonly progress: number;
  readonly color: string;
  readonly unfilledColor: string;
}

const SIZE = 20;
const THICKNESS = 5;

/** A ring that fills clockwise from the top. Two half rings turn behind the halves that show them. */
export const ProgressRing = ({ progress, color, unfilledColor }: Props) => {
  const turn = Math.min(Math.max(progress, 0), 1) * 360;
  const half = { borderTopColor: color, borderRightColor: color };
  return (
    <View style={[styles.ring, { borderColor: unfilledColor }]}>
      {turn > 0 && (
        <View style={[styles.window, styles.right]}>
          <View style={[styles.half, styles.pulledLeft, half, rotated(Math.min(turn, 180) - 135)]} />
        </View>
      )}
      {turn > 180 && (
        <View style={[styles.window, styles.left]}>
          <View style={[styles.half, half, rotated(turn - 135)]} />
        </View>
      )}
    </View>
  );
};

const rotated = (degrees: number) => ({ transform: [{ rotate: `${degrees}deg` }] });

const styles = StyleSheet.create({
  ring: { width: SIZE, height: SIZE, borderRadius: SIZE / 2, borderWidth: THICKNESS },
  window: { position: "absolute", top: -THICKNESS, width: SIZE / 2, height: SIZE, overflow: "hidden" },
  left: { left: -THICKNESS },
  right: { right: -THICKNESS },
  half: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    borderWidth: THICKNESS,
    borderColor: "transparent",
  },
  pulledLeft: { marginLeft: -SIZE / 2 },
});
