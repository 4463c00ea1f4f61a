import { StyleSheet, View } from "react-native";
import { Text } from "../Text";
import { lightTheme } from "../theme";
import type { ViewFinderGeometry } from "./viewFinders";

const CORNERS = [
  ["top", "left"],
  ["top", "right"],
  ["bottom", "left"],
  ["bottom", "right"],
] as const;

const SIDES = {
  top: "borderTopWidth",
  right: "borderRightWidth",
  bottom: "borderBottomWidth",
  left: "borderLeftWidth",
} as const;

interface Props {
  readonly geometry: ViewFinderGeometry;
  /** Above the window. */
  readonly hint?: string;
}

/** Drawn over a live picture: dark all around, and clear in the window in which people hold the code. */
export const ViewFinder = ({ geometry, hint }: Props) => {
  const { width, height, border, transparency, laser } = geometry;
  const shade = { backgroundColor: `rgba(0, 0, 0, ${transparency})` };
  return (
    <View style={styles.cover}>
      <View style={[styles.around, styles.above, shade]}>
        {hint !== undefined && (
          <Text variant="subtitle1" style={styles.hint}>
            {hint}
          </Text>
        )}
      </View>
      <View style={[styles.middle, { height }]}>
        <View style={[styles.around, shade]} />
        <View style={[styles.window, { width }]}>
          {CORNERS.map(([vertical, horizontal]) => (
            <View
              key={vertical + horizontal}
              style={{
                position: "absolute",
                [vertical]: 0,
                [horizontal]: 0,
                width: border.length,
                height: border.length,
                borderColor: border.color,
                [SIDES[vertical]]: border.width,
                [SIDES[horizontal]]: border.width,
                opacity: border.alpha,
              }}
            />
          ))}
          {laser && (
            <View
              style={[
                styles.laser,
                { width: laser.length, height: laser.width },
                { backgroundColor: laser.color, opacity: laser.alpha },
              ]}
            />
          )}
        </View>
        <View style={[styles.around, shade]} />
      </View>
      <View style={[styles.around, shade]} />
    </View>
  );
};

const styles = StyleSheet.create({
  cover: { position: "absolute", inset: 0, pointerEvents: "none" },
  around: { flexGrow: 1, flexShrink: 0, flexBasis: 0 },
  above: { justifyContent: "flex-end", padding: 12 },
  hint: { textAlign: "center", color: lightTheme.colors.white1 },
  // Smaller than drawn where the screen has less room.
  middle: { flexDirection: "row", flexShrink: 1 },
  window: { flexShrink: 1, alignItems: "center", justifyContent: "center" },
  laser: { maxWidth: "80%" },
});
