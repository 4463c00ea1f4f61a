import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";
import { Touchable } from "./Touchable";

interface Props {
  readonly children: string;
  readonly onPress?: () => void;
  /** Whether the chip is on. Without it, the chip is a button that is neither on nor off. */
  readonly selected?: boolean;
  /** For a chip that reopens its chooser. */
  readonly allowPressWhenSelected?: boolean;
  readonly disabled?: boolean;
  readonly size?: "standard" | "large";
  readonly icon?: IconName;
  readonly trailingIcon?: IconName;
  readonly textUppercase?: boolean;
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
}

/** A small label that filters, answers or switches. Without `onPress` it only says something. */
export const Chip = ({
  children,
  onPress,
  selected,
  allowPressWhenSelected = false,
  disabled = false,
  size = "standard",
  icon,
  trailingIcon,
  textUppercase = false,
  accessibilityLabel,
  style,
  textStyle,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet, { selected: selected === true, disabled });
  const iconSize = size === "large" ? 24 : 20;
  const body = (
    <View style={[styles.body, !onPress && styles.plain, (icon ? WITH_ICON_SIZES : SIZES)[size], style]}>
      {icon && <Icon name={icon} size={iconSize} style={[styles.label, textStyle]} />}
      <Text
        variant={size === "large" ? "subtitle1" : "subtitle2"}
        numberOfLines={1}
        style={[styles.label, textUppercase && styles.uppercase, textStyle]}
      >
        {children}
      </Text>
      {trailingIcon && <Icon name={trailingIcon} size={iconSize} style={[styles.label, textStyle]} />}
    </View>
  );
  if (!onPress) return body;
  return (
    <Touchable
      aria-label={accessibilityLabel}
      aria-pressed={selected}
      disabled={disabled}
      // Not disabled once it is selected: whoever chose it by keyboard would lose their place.
      onPress={() => (allowPressWhenSelected || !selected) && onPress()}
      style={styles.area}
    >
      {body}
    </Touchable>
  );
};

const SIZES = StyleSheet.create({
  standard: { paddingVertical: 6, paddingHorizontal: 16 },
  large: { paddingVertical: 8, paddingHorizontal: 20 },
});
const WITH_ICON_SIZES = StyleSheet.create({
  standard: { paddingVertical: 4, paddingRight: 14, paddingLeft: 6 },
  large: { paddingVertical: 6, paddingRight: 18, paddingLeft: 8 },
});

const sheet = (
  { dark, colors }: AppTheme,
  { selected, disabled }: { readonly selected: boolean; readonly disabled: boolean },
) => {
  const muted = dark ? colors.white6 : colors.black7;
  return StyleSheet.create({
    // Reaches above and below the chip, which looks smaller than a finger.
    area: {
      minHeight: layoutMetrics.touchTarget,
      maxWidth: "100%",
      justifyContent: "center",
      marginHorizontal: 4,
      borderRadius: layoutMetrics.touchTarget,
    },
    body: {
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      borderWidth: 2,
      borderRadius: layoutMetrics.touchTarget,
      borderColor: selected ? colors.primary : muted,
      backgroundColor: selected ? (dark ? colors.blueA2 : colors.blueA1) : colors.surface,
    },
    // A chip that can't be pressed has only an outline, so that nobody takes it for a button.
    plain: { borderWidth: 1, borderColor: colors.divider },
    label: {
      flexShrink: 1,
      color: selected ? colors.primary : disabled ? colors.disabled : colors.text,
    },
    uppercase: { textTransform: "uppercase" },
  });
};
