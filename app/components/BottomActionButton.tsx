import { StyleSheet } from "react-native";
import { BUTTON_TYPES } from "./Button";
import { useKeptFocus } from "./focus";
import { Spinner } from "./Spinner";
import { Text } from "./Text";
import { RAISED_CONTROL, isTabletOrBigger, layoutMetrics, useAppTheme, useDimensions } from "./theme";
import { Touchable } from "./Touchable";

interface Props {
  readonly buttonText: string;
  readonly color?: "blue" | "green" | "red" | "black";
  readonly disabled?: boolean;
  /** Busy. It can still be pressed unless it is `disabled` too. */
  readonly loading?: boolean;
  readonly onPress?: () => void;
  readonly accessibilityLabel?: string;
}

/** The button that ends a drawer or a screen, and is as wide. */
export const BottomActionButton = ({
  buttonText,
  color = "blue",
  disabled = false,
  loading = false,
  onPress,
  accessibilityLabel,
}: Props) => {
  const { colors } = useAppTheme();
  const { width } = useDimensions();
  const { mainColor, detailColor } = BUTTON_TYPES[color];
  const textColor = disabled ? colors.textMuted : colors[detailColor];
  return (
    <Touchable
      ref={useKeptFocus(disabled === true)}
      aria-label={accessibilityLabel}
      aria-busy={loading}
      disabled={disabled}
      onPress={onPress}
      style={[styles.bar, { backgroundColor: disabled ? colors.gray300 : colors[mainColor] }]}
    >
      {loading && <Spinner size="small" color={textColor} />}
      <Text variant={isTabletOrBigger(width) ? "h5" : "h6"} style={{ color: textColor }}>
        {buttonText}
      </Text>
    </Touchable>
  );
};

const styles = StyleSheet.create({
  bar: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    paddingVertical: layoutMetrics.padding.lg,
    ...RAISED_CONTROL,
  },
});
