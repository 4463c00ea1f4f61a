/*
 * Draws a bar filled to a percentage, with the figure written over it and optional content on both
 * sides.
 */
import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Text, useAppTheme } from "../../components";

interface Props {
  readonly percent: number | string;
  readonly color: string;
  readonly left?: ReactNode;
  readonly right?: ReactNode;
  /** For the bar itself. */
  readonly style?: StyleProp<ViewStyle>;
  readonly contentContainerStyle?: StyleProp<ViewStyle>;
}

export const SimpleProgressBar = ({ percent, color, left, right, style, contentContainerStyle }: Props) => {
  const { colors } = useAppTheme();
  // Texts are accepted too: "7" becomes 7 and is shown as "7.0%". The value isn't capped, so 120
  // reads "120.0%" while the box cuts off the overflowing fill.
  const value = Number(percent);
  return (
    <View style={[styles.row, contentContainerStyle]}>
      {left}
      <View style={[styles.box, { borderColor: colors.border }, style]}>
        <View style={[styles.filled, { width: `${value}%`, backgroundColor: color }]} />
        <Text variant="caption" style={styles.text}>{`${value.toFixed(1)}%`}</Text>
      </View>
      {right}
    </View>
  );
};

/**
 * The fill is positioned absolutely so that it takes no room from the text. The line height of 18
 * is the height of 20 less both borders.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  box: { minWidth: 100, height: 20, borderWidth: 1, borderRadius: 4, overflow: "hidden" },
  filled: { position: "absolute", left: 0, top: 0, bottom: 0 },
  text: { lineHeight: 18, textAlign: "center" },
});
