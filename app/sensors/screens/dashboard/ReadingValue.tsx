/*
 * Draws one reading as an icon and a text, both coloured by the reading's state. The caller picks
 * the text size.
 */
import { StyleSheet, View } from "react-native";
import { Text, TEXT_SCALE, type TextVariant, useAppTheme } from "../../../components";
import type { ShownReading } from "./readings";
import { StateIcon } from "./StateIcon";

interface Props {
  readonly reading: ShownReading;
  readonly variant: TextVariant;
  /** Values stand above each other, not in a line. */
  readonly isColumn?: boolean;
}

export const ReadingValue = ({ reading: { icon, text, state }, variant, isColumn = false }: Props) => {
  const { colors } = useAppTheme();
  // A warning keeps the plain text colour, so only its icon, which gets the state itself, can set
  // it apart from a normal reading.
  const color = {
    critical: colors.error,
    warning: colors.text,
    normal: colors.text,
    stale: colors.textMuted,
  }[state];
  return (
    <View style={styles.row}>
      <StateIcon name={icon} state={state} />
      <Text variant={variant} style={[{ color }, isColumn && styles.column]}>
        {text}
      </Text>
    </View>
  );
};

/**
 * The minimum width grows with TEXT_SCALE: at a scale of 1.5 it is 72. Shorter values fill it up
 * and end at the same right edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 8 },
  column: { minWidth: 48 * TEXT_SCALE, textAlign: "right" },
});
