import type { ReactNode } from "react";
import { Pressable, type PressableProps, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { ICON_BUTTON_SIZE } from "./barMetrics";
import { useKeptFocus } from "./focus";
import { Icon, type IconName } from "./icon/Icon";
import { Spinner } from "./Spinner";
import { adjustTransparency, FOCUS_RING_INSIDE, HOLDABLE, layoutMetrics, useAppTheme } from "./theme";
import { useHold } from "./useHold";

interface Props extends Pick<
  PressableProps,
  "disabled" | "id" | "onLongPress" | "onPress" | "onPressOut" | "testID"
> {
  readonly iconName?: IconName;
  /** Drawn instead of the named icon. */
  readonly icon?: ReactNode;
  readonly accessibilityLabel: string;
  /** For a button that switches something on and off: whether it is on. */
  readonly "aria-pressed"?: boolean;
  readonly size?: number;
  readonly color?: string;
  /** Gives the button a background, such as that of a filter while it leaves out something. */
  readonly activated?: boolean;
  readonly activatedBgColor?: string;
  /** False keeps the full colour of a button that cannot be pressed. */
  readonly disabledTransparency?: boolean;
  /** Shows an activity indicator in place of the icon. */
  readonly progress?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** The alpha digits of an icon that cannot be pressed. */
const DISABLED_ICON_FILL_PCT = "32";

/** A round button that is only an icon. */
export const IconButton = ({
  iconName,
  icon,
  accessibilityLabel,
  size = ICON_BUTTON_SIZE,
  color,
  disabled,
  activated = false,
  activatedBgColor,
  disabledTransparency = true,
  progress = false,
  style,
  ...rest
}: Props) => {
  const { colors } = useAppTheme();
  const tint = color ?? colors.text;
  const isFaded = disabled && disabledTransparency;
  const faded = adjustTransparency(tint, DISABLED_ICON_FILL_PCT);
  const isOutOfUse = progress || disabled === true;
  return (
    <Pressable
      {...rest}
      {...useHold(rest.onLongPress)}
      ref={useKeptFocus(isOutOfUse)}
      role="button"
      aria-label={accessibilityLabel}
      aria-busy={progress || undefined}
      disabled={isOutOfUse}
      style={({ pressed }) => [
        styles.area,
        rest.onLongPress && HOLDABLE,
        activated && { backgroundColor: activatedBgColor ?? colors.blueA2 },
        pressed && { backgroundColor: adjustTransparency(tint, "12") },
        style,
      ]}
    >
      {progress ? (
        <Spinner size={size} color={tint} />
      ) : (
        (icon ?? (iconName && <Icon name={iconName} size={size} color={isFaded ? faded : tint} />))
      )}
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
    ...FOCUS_RING_INSIDE,
  },
});
