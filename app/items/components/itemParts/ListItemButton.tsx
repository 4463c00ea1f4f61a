/*
 * Draws a touchable with an optional label and icons, and derives its colours from one main
 * colour. That colour fills the button or only outlines it; the text and icons take whichever
 * colour can be read on the result. Sizes and corners depend on whether there is a label.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { Icon, type IconName, Text, Touchable } from "../../../components";
import {
  getContrast,
  getForegroundColor,
  layoutMetrics,
  READABLE,
  useAppTheme,
  VISIBLE,
} from "../../../components/theme";
import type { TouchableProps } from "../../../components/Touchable";

/**
 * The props that go to Touchable unchanged, together with onPress, through the rest of the props.
 */
type Passed = "role" | "aria-checked" | "aria-busy" | "onLongPress" | "tabIndex";

export interface ListItemButtonProps extends Pick<TouchableProps, Passed> {
  readonly label?: string;
  readonly leadingIcon?: IconName;
  readonly trailingIcon?: IconName;
  /** The theme's primary colour by default. */
  readonly color?: string;
  readonly outlined?: boolean;
  readonly disabled?: boolean;
  /** The button looks disabled, but can still be pressed. */
  readonly forceOnPress?: boolean;
  readonly textUppercase?: boolean;
  readonly onPress?: () => void;
  /** The label by default. */
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** The button with which items are answered: filled or outlined in one colour. */
export const ListItemButton = ({
  label,
  leadingIcon,
  trailingIcon,
  color,
  outlined = false,
  disabled = false,
  forceOnPress = false,
  textUppercase = false,
  accessibilityLabel = label,
  style,
  ...rest
}: ListItemButtonProps) => {
  const { colors } = useAppTheme();
  // A disabled button ignores the colour it is given: gray300 for the outline, gray100 for the
  // filling.
  const main = disabled ? (outlined ? colors.gray300 : colors.gray100) : (color ?? colors.primary);
  // Only a missing label counts as icon only. An empty string still renders a text and gets the
  // padding of a labelled button, but the round corners.
  const isIconOnly = label === undefined;
  // Picks the colour of text and icons. The disabled case comes first, because its greys are not
  // held to the contrast limits below.
  const getDetail = () => {
    if (disabled) return outlined ? main : colors.text;
    if (!outlined) return getForegroundColor(main);
    // An outlined button has the surface behind its content, so the main colour is used there only
    // if it stands out enough; otherwise the text colour of the theme takes over. An icon alone is
    // measured against VISIBLE, a label against READABLE. The border keeps the main colour either
    // way.
    const isClear = getContrast(main, colors.surface) >= (isIconOnly ? VISIBLE : READABLE);
    return isClear ? main : colors.text;
  };
  const detail = getDetail();
  const iconSize = isIconOnly ? 32 : 24;
  return (
    <Touchable
      {...rest}
      aria-label={accessibilityLabel}
      disabled={disabled && !forceOnPress}
      style={[
        styles.button,
        isIconOnly ? styles.compact : styles.labelled,
        label ? styles.angular : styles.round,
        { borderColor: main, backgroundColor: outlined ? colors.surface : main },
        style,
      ]}
    >
      {leadingIcon && <Icon name={leadingIcon} size={iconSize} color={detail} />}
      {label !== undefined && (
        <Text
          variant="h6"
          selectable={false}
          style={[styles.label, { color: detail }, textUppercase && styles.uppercase]}
        >
          {label}
        </Text>
      )}
      {trailingIcon && <Icon name={trailingIcon} size={iconSize} color={detail} />}
    </Touchable>
  );
};

/**
 * The border has the same width in both looks, so a button does not change size when it turns from
 * outlined to filled. The style from the props is applied after these and can override them.
 */
const styles = StyleSheet.create({
  button: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    alignSelf: "center",
    justifyContent: "center",
    gap: 8,
    borderWidth: 2,
  },
  compact: { padding: 6 },
  labelled: { paddingHorizontal: 16, paddingVertical: 6 },
  angular: { borderRadius: 10 },
  round: { borderRadius: 24 },
  label: { flexShrink: 1, textAlign: "center" },
  uppercase: { textTransform: "uppercase" },
});
