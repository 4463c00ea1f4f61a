import { type ReactNode, useState } from "react";
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { useKeptFocus } from "./focus";
import { Icon, type IconName } from "./icon/Icon";
import { Spinner } from "./Spinner";
import { Text } from "./Text";
import { getForegroundColor, layoutMetrics, useAppTheme } from "./theme";
import { Touchable } from "./Touchable";

export const ButtonSize = { SMALL: "small", LARGE: "large" } as const;

interface Props {
  readonly label: string;
  readonly onPress?: () => void;
  /** The colour of the background, or of outline and label in an outlined button. */
  readonly buttonColor?: string;
  /** The background while the button is pressed. */
  readonly pressColor?: string;
  readonly outlined?: boolean;
  readonly leftIconName?: IconName;
  readonly rightIconName?: IconName;
  readonly labelStyle?: StyleProp<TextStyle>;
  /** Busy. It can still be pressed unless it is `disabled` too. */
  readonly loading?: boolean;
  readonly disabled?: boolean;
  readonly size?: (typeof ButtonSize)[keyof typeof ButtonSize];
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** A button that answers the question of a screen, in a colour of its own. */
export const PromoButton = ({
  label,
  onPress,
  buttonColor,
  pressColor,
  outlined = false,
  leftIconName,
  rightIconName,
  labelStyle,
  loading = false,
  disabled = false,
  size = ButtonSize.SMALL,
  accessibilityLabel = label,
  style,
}: Props) => {
  const { colors } = useAppTheme();
  const [isPressed, setIsPressed] = useState(false);
  const ownColor = buttonColor ?? (outlined ? colors.primary : colors.blue500);
  const fill = isPressed && pressColor !== undefined ? pressColor : outlined ? "transparent" : ownColor;
  const color = outlined ? ownColor : getForegroundColor(ownColor);
  return (
    <Touchable
      ref={useKeptFocus(disabled === true)}
      aria-label={accessibilityLabel}
      aria-busy={loading}
      disabled={disabled}
      // Where there is a `pressColor`, that shows the press.
      activeOpacity={pressColor === undefined ? undefined : 1}
      onPressIn={() => setIsPressed(true)}
      onPressOut={() => setIsPressed(false)}
      onPress={onPress}
      style={[
        styles.button,
        size === ButtonSize.LARGE && styles.large,
        { borderColor: outlined ? ownColor : "transparent", backgroundColor: fill },
        disabled && styles.disabled,
        style,
      ]}
    >
      {loading ? (
        <Spinner size="small" color={color} />
      ) : (
        leftIconName && <Icon name={leftIconName} color={color} />
      )}
      <Text variant="button" style={[styles.label, { color }, labelStyle]}>
        {label}
      </Text>
      {rightIconName && <Icon name={rightIconName} color={color} />}
    </Touchable>
  );
};

/** Buttons one below the other. */
const PromoButtonGroup = ({ children }: { readonly children: ReactNode }) => (
  <View style={styles.group}>{children}</View>
);

PromoButton.Group = PromoButtonGroup;

const styles = StyleSheet.create({
  // Keeps its words whole, as `Button` does.
  button: {
    minWidth: "auto",
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    alignContent: "center",
    justifyContent: "center",
    columnGap: 12,
    paddingVertical: 8,
    paddingHorizontal: 24,
    borderWidth: 2,
    borderRadius: layoutMetrics.borderRadius.med,
  },
  large: { minHeight: 72 },
  disabled: { opacity: 0.38 },
  label: { flexShrink: 1, minWidth: "auto", textAlign: "center" },
  group: { alignSelf: "stretch", gap: 16 },
});
