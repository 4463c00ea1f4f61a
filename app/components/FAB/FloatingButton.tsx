import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { useKeptFocus } from "../focus";
import { Icon, type IconName } from "../icon/Icon";
import { Spinner } from "../Spinner";
import { Text } from "../Text";
import { RAISED_CONTROL, type AppTheme, getForegroundColor, layoutMetrics, useAppTheme } from "../theme";
import { Touchable, type TouchableProps } from "../Touchable";

/** From a positioned button to the two edges of its corner. */
export const DEFAULT_MARGIN = 16;

const POSITIONS = {
  "bottom-right": { bottom: DEFAULT_MARGIN, right: DEFAULT_MARGIN },
  "bottom-left": { bottom: DEFAULT_MARGIN, left: DEFAULT_MARGIN },
  "top-right": { top: DEFAULT_MARGIN, right: DEFAULT_MARGIN },
  "top-left": { top: DEFAULT_MARGIN, left: DEFAULT_MARGIN },
} as const;

const ROLES = { default: "surface", contrast: "text", primary: "primary", accent: "accent" } as const;

interface Props extends Omit<TouchableProps, "children" | "style" | "type"> {
  readonly icon: IconName;
  readonly accessibilityLabel: string;
  readonly type?: keyof typeof ROLES;
  /** The icon's colour. By default it is one that can be seen on the button. */
  readonly color?: string;
  readonly small?: boolean;
  readonly loading?: boolean;
  /** A text beside the icon. */
  readonly label?: string;
  /** Fixes the button in this corner of its parent. */
  readonly position?: keyof typeof POSITIONS;
  readonly style?: StyleProp<ViewStyle>;
}

const getFill = ({ colors }: AppTheme, { type = "accent", disabled, loading }: Partial<Props>): string =>
  disabled && !loading ? colors.gray200 : colors[ROLES[type]];

/** The floating button for the main action of a screen. */
export const FloatingButton = ({
  icon,
  accessibilityLabel,
  type,
  color,
  small = false,
  loading = false,
  disabled,
  label = "",
  position,
  style,
  ...rest
}: Props) => {
  const theme = useAppTheme();
  const backgroundColor = getFill(theme, { type, disabled, loading });
  const tint = disabled && !loading ? theme.colors.textMuted : (color ?? getForegroundColor(backgroundColor));
  return (
    <Touchable
      ref={useKeptFocus(disabled === true)}
      {...rest}
      aria-label={accessibilityLabel}
      aria-busy={loading}
      disabled={disabled}
      style={[
        styles.button,
        small && styles.small,
        { backgroundColor },
        position && [styles.fixed, POSITIONS[position]],
        style,
      ]}
    >
      {loading ? (
        <Spinner size="small" color={tint} />
      ) : (
        <Icon name={icon} size={layoutMetrics.icon.med} color={tint} />
      )}
      {label !== "" && (
        <Text variant="button" style={{ color: tint }}>
          {label}
        </Text>
      )}
    </Touchable>
  );
};

const styles = StyleSheet.create({
  button: {
    minWidth: layoutMetrics.mainTarget,
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: 50,
    ...RAISED_CONTROL,
    boxShadow: "0 3px 10px #00000040",
  },
  small: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    paddingHorizontal: 12,
  },
  fixed: { position: "absolute" },
});
