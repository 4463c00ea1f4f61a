import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";
import { Touchable } from "./Touchable";

interface Segment {
  /** Unique in its group. */
  readonly label: string;
  readonly onPress: () => void;
  readonly accessibilityLabel?: string;
}

interface Props {
  readonly buttons: readonly Segment[];
  /** Without it the buttons only belong together, such as a minus and a plus. */
  readonly activeIndex?: number;
  readonly containerStyle?: StyleProp<ViewStyle>;
}

/** Joined buttons that share a row equally. The owner moves `activeIndex`. */
export const SegmentedButtonGroup = ({ buttons, activeIndex, containerStyle }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="group" style={[styles.group, containerStyle]}>
      {buttons.map(({ label, onPress, accessibilityLabel = label }, index) => {
        const isActive = index === activeIndex;
        const isLast = index > 0 && index === buttons.length - 1;
        return (
          <Touchable
            key={label}
            aria-label={accessibilityLabel}
            aria-pressed={activeIndex === undefined ? undefined : isActive}
            onPress={onPress}
            style={[
              styles.button,
              index === 0 && styles.first,
              isLast && styles.last,
              isActive && styles.active,
            ]}
          >
            <Text variant="subtitle1" style={[styles.label, isActive && styles.activeLabel]}>
              {label}
            </Text>
          </Touchable>
        );
      })}
    </View>
  );
};

const { sm: RADIUS } = layoutMetrics.borderRadius;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    group: { flexDirection: "row", flexWrap: "wrap" },
    button: {
      flex: 1,
      // As wide as the longest word at least.
      minWidth: "auto",
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: 4,
      borderWidth: 2,
      // Two neighbours share a seam as wide as the outer edge.
      borderLeftWidth: 1,
      borderRightWidth: 1,
      borderColor: colors.divider,
      backgroundColor: colors.background,
    },
    first: { borderLeftWidth: 2, borderTopLeftRadius: RADIUS, borderBottomLeftRadius: RADIUS },
    last: { borderRightWidth: 2, borderTopRightRadius: RADIUS, borderBottomRightRadius: RADIUS },
    active: { borderColor: colors.primary, backgroundColor: colors.primary },
    label: { textAlign: "center", color: colors.textMuted },
    activeLabel: { color: colors.surface },
  });
