import { Pressable, StyleSheet } from "react-native";
import { Icon, type IconName, Text } from "../../../components";
import { layoutMetrics, useAppTheme } from "../../../components/theme";

interface ListItemButtonProps {
  readonly label?: string;
  readonly leadingIcon?: IconName;
  readonly accessibilityLabel?: string;
  readonly color: string;
  /** What it is to those who cannot see it. */
  readonly kind: "checkbox" | "radio";
  /** Filled while it holds, outlined while it doesn't. An icon alone is coloured only while it holds. */
  readonly isChecked: boolean;
  readonly isBusy: boolean;
  readonly disabled: boolean;
  readonly onPress: () => void;
}

/** The button with which an item is answered. */
export const ListItemButton = ({
  label,
  leadingIcon,
  accessibilityLabel = label,
  color,
  kind,
  isChecked,
  isBusy,
  disabled,
  onPress,
}: ListItemButtonProps) => {
  const { colors } = useAppTheme();
  const isIcon = label === undefined;
  const open = isIcon ? colors.border : color;
  const main = isChecked ? (disabled ? colors.gray600 : color) : disabled ? colors.gray300 : open;
  const detail = isChecked ? colors.white1 : disabled ? colors.gray500 : main;
  return (
    <Pressable
      role={kind}
      aria-label={accessibilityLabel}
      aria-checked={isChecked}
      aria-busy={isBusy}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        isIcon ? styles.round : styles.wide,
        { borderColor: main, backgroundColor: isChecked ? main : colors.surface },
        pressed && styles.pressed,
      ]}
    >
      {leadingIcon && (
        <Icon name={leadingIcon} size={isIcon ? 32 : 24} color={isChecked ? detail : colors.gray300} />
      )}
      {label !== undefined && (
        <Text variant="h6" selectable={false} style={{ color: detail }}>
          {label}
        </Text>
      )}
    </Pressable>
  );
};

const styles = StyleSheet.create({
  button: {
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    borderWidth: 2,
  },
  round: { width: layoutMetrics.mainTarget, borderRadius: layoutMetrics.mainTarget / 2 },
  wide: { minWidth: 72, paddingHorizontal: 12, borderRadius: 10 },
  pressed: { opacity: 0.7 },
});
