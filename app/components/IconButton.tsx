import type { ReactNode } from "react";
import {
  ActivityIndicator,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { adjustTransparency, layoutMetrics, useAppTheme } from "./theme";

interface Props extends Pick<PressableProps, "disabled" | "onLongPress" | "onPress" | "testID"> {
  readonly iconName: IconName;
  /** Drawn instead of the named icon. */
  readonly icon?: ReactNode;
  readonly accessibilityLabel: string;
  readonly size?: number;
  readonly color?: string;
  /** Shows an activity indicator in its place. */
  readonly progress?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

export const IconButton = ({
  iconName,
  icon,
  accessibilityLabel,
  size = layoutMetrics.icon.med,
  color,
  disabled,
  progress = false,
  style,
  ...rest
}: Props) => {
  const { colors } = useAppTheme();
  const tint = color ?? colors.text;
  if (progress)
    return (
      <View style={[styles.area, style]}>
        <ActivityIndicator size={size} color={tint} />
      </View>
    );
  return (
    <Pressable
      {...rest}
      role="button"
      aria-label={accessibilityLabel}
      disabled={disabled}
      style={({ pressed }) => [
        styles.area,
        pressed && { backgroundColor: adjustTransparency(tint, "1F") },
        style,
      ]}
    >
      {icon ?? <Icon name={iconName} size={size} color={disabled ? adjustTransparency(tint, "52") : tint} />}
    </Pressable>
  );
};

const styles = StyleSheet.create({
  area: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: layoutMetrics.touchTarget,
  },
});
