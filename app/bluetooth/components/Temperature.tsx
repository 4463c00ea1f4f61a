/*
 * Draws one reading on a single line, with the icon of its unit beside it when there is one. Text
 * and icon share one tint. Their sizes come from `SIZES`, which `bySize` turns into a list of
 * queries and styles for `useStylesheet`.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, typography, useAppTheme, useStylesheet } from "../../components";
import { numberToString } from "../../core/text/text";
import { getUnitDisplayName, TEMPERATURE_UNIT_ICONS } from "../../listEngine/measurement";
import { bySize } from "./bySize";

interface Props {
  readonly temperature?: number | null;
  readonly unit?: string | null;
  readonly color?: string;
}

const NO_VALUE = "–––";

/** Shows a value of a probe, large enough to be read across a kitchen. */
export const Temperature = ({ temperature, unit, color }: Props) => {
  const { colors } = useAppTheme();
  const styles = useStylesheet(SIZES);
  // The loose comparison covers null and undefined but not 0, so a reading of 0 is still printed
  // as a number.
  const isEmpty = temperature == null;
  const tint = color ?? (isEmpty ? colors.textMuted : colors.primary);
  // The cast lets an arbitrary string, null or undefined be looked up. A unit without an entry
  // gives undefined, and then no icon is drawn.
  const icon = TEMPERATURE_UNIT_ICONS[unit as keyof typeof TEMPERATURE_UNIT_ICONS] as
    | (typeof TEMPERATURE_UNIT_ICONS)[keyof typeof TEMPERATURE_UNIT_ICONS]
    | undefined;
  return (
    <View style={layout.row}>
      <Text numberOfLines={1} style={[styles.value, { color: tint }]}>
        {isEmpty ? NO_VALUE : numberToString(temperature, 1)}
      </Text>
      {icon && (
        <Icon name={icon} style={styles.icon} color={tint} accessibilityLabel={getUnitDisplayName(unit)} />
      )}
    </View>
  );
};

/**
 * One number sets all three, so the box of the icon is as wide as its line is high.
 */
const glyph = (size: number) => ({ width: size, fontSize: size, lineHeight: size });

const SIZES = bySize({
  small: { value: typography.a3, icon: glyph(30) },
  medium: { value: typography.a1, icon: glyph(40) },
  large: {
    value: { ...typography.a1, fontSize: 134, letterSpacing: -2, lineHeight: 150 },
    icon: glyph(56),
  },
});

const layout = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 4 },
});
