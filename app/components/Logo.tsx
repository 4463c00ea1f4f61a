/*
 * Draws a rounded tile with three bars on it, each a plain view that is turned into place. Since
 * the points are shares of the size, the drawing scales with it.
 */
import { StyleSheet, View } from "react-native";
import { useAppTheme } from "./theme";

/** The letter K, whose arms are a check mark. Its measures are shares of a square. */
export const Logo = ({ size, color }: { readonly size: number; readonly color?: string }) => {
  const { colors } = useAppTheme();
  const thickness = size * 0.12;
  const bar = { borderRadius: thickness / 2, backgroundColor: colors.white1 };
  /** A bar between two points. */
  const line = (fromX: number, fromY: number, toX: number, toY: number) => {
    // The extra thickness gives half of it beyond each point, for the round ends. At size 100 the
    // upright bar is 46 + 12 = 58 long.
    const length = Math.hypot(toX - fromX, toY - fromY) * size + thickness;
    // A view turns about its middle, so the bar is laid flat around the midpoint of the two points
    // and then rotated. The upright one starts at left 32 - 29 = 3 and top 50 - 6 = 44, and turns
    // by a quarter.
    return {
      ...bar,
      position: "absolute",
      width: length,
      height: thickness,
      left: ((fromX + toX) / 2) * size - length / 2,
      top: ((fromY + toY) / 2) * size - thickness / 2,
      transform: [{ rotate: `${Math.atan2(toY - fromY, toX - fromX)}rad` }],
    } as const;
  };
  return (
    <View
      role="img"
      aria-label="Kevra"
      style={[
        styles.tile,
        { width: size, height: size, borderRadius: size * 0.24, backgroundColor: color ?? colors.blue500 },
      ]}
    >
      <View style={line(0.32, 0.27, 0.32, 0.73)} />
      <View style={line(0.5, 0.52, 0.7, 0.27)} />
      <View style={line(0.5, 0.52, 0.7, 0.73)} />
    </View>
  );
};

const styles = StyleSheet.create({ tile: { alignSelf: "center" } });
