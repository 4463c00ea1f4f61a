import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { Text } from "./Text";
import { READABLE, getContrast, layoutMetrics, lightTheme } from "./theme";

const COLOR_NAMES = [
  "red",
  "orange",
  "brown",
  "coral",
  "yellow",
  "gold",
  "green",
  "teal",
  "blue",
  "purple",
  "violet",
  "pink",
  "gray",
  "black",
] as const;
type BadgeColor = (typeof COLOR_NAMES)[number];

type BadgeType = "primary" | "secondary";

/** The colours as options of a selector. */
export const BADGE_COLORS_SELECTOR = COLOR_NAMES.map((name) => ({ label: name, value: name }));

// The same in both themes, so that a colour keeps its meaning.
const { colors } = lightTheme;

const getBadgeBackgroundColor = (color: BadgeColor, type: BadgeType): string => {
  if (color === "black") return colors.black1;
  if (color === "gray") return colors.gray500;
  return colors[`${color}${type === "primary" ? 500 : 100}`];
};

/** White on strong colours and black on pale ones, as long as it can be read there. */
const getLabelColor = (type: BadgeType, color: BadgeColor): string => {
  const isStrong = type === "primary" || color === "black" || color === "gray";
  const canBeWhite = getContrast(colors.white1, getBadgeBackgroundColor(color, type)) >= READABLE;
  return isStrong && canBeWhite ? colors.white1 : colors.black1;
};

interface Props {
  readonly label: string;
  readonly color?: BadgeColor;
  /** Whether the background has a strong colour or a pale one. */
  readonly type?: BadgeType;
  readonly size?: keyof typeof sizes;
  readonly style?: StyleProp<ViewStyle>;
  readonly labelStyle?: StyleProp<TextStyle>;
  readonly textUppercase?: boolean;
  readonly accessibilityLabel?: string;
}

/** A word or two on a coloured background. It can't be pressed. */
export const Badge = ({
  label,
  color = "gray",
  type = "primary",
  size = "standard",
  style,
  labelStyle,
  textUppercase = false,
  accessibilityLabel,
}: Props) => (
  <View
    aria-label={accessibilityLabel}
    style={[styles.badge, { backgroundColor: getBadgeBackgroundColor(color, type) }, sizes[size], style]}
  >
    <Text
      variant="subtitle2"
      numberOfLines={1}
      style={[{ color: getLabelColor(type, color) }, textUppercase && styles.uppercase, labelStyle]}
    >
      {label}
    </Text>
  </View>
);

const sizes = StyleSheet.create({
  standard: { minWidth: 80, minHeight: 24, borderRadius: 12, paddingVertical: 2, paddingHorizontal: 8 },
  small: { minWidth: 76, minHeight: 20, borderRadius: 6, paddingHorizontal: 6 },
  large: {
    minWidth: 96,
    minHeight: 32,
    borderRadius: layoutMetrics.borderRadius.lg,
    paddingVertical: 6,
    paddingHorizontal: 16,
  },
});

const styles = StyleSheet.create({
  badge: {
    maxWidth: "100%",
    flexDirection: "row",
    alignSelf: "flex-start",
    alignItems: "center",
    justifyContent: "center",
  },
  uppercase: { textTransform: "uppercase" },
});
