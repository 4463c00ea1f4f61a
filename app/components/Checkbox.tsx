import { Pressable, type PressableProps, StyleSheet } from "react-native";
import { Icon } from "./icon/Icon";
import { Text } from "./Text";
import { layoutMetrics, useAppTheme } from "./theme";

interface Props extends Pick<PressableProps, "disabled" | "testID"> {
  readonly value: boolean;
  readonly onValueChange: (value: boolean) => void;
  readonly label: string;
  /** The label is written elsewhere, and only names the box for screen readers. */
  readonly hideLabel?: boolean;
}

export const Checkbox = ({ value, onValueChange, label, hideLabel = false, disabled, testID }: Props) => {
  const { colors } = useAppTheme();
  const tint = disabled ? colors.disabled : value ? colors.primary : colors.textMuted;
  return (
    <Pressable
      role="checkbox"
      aria-checked={value}
      aria-label={label}
      disabled={disabled}
      testID={testID}
      onPress={() => onValueChange(!value)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name={value ? "checkbox-marked" : "checkbox-blank-outline"} color={tint} />
      {!hideLabel && <Text style={disabled && { color: colors.disabled }}>{label}</Text>}
    </Pressable>
  );
};

const styles = StyleSheet.create({
  row: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingHorizontal: 12,
  },
  pressed: { opacity: 0.7 },
});
