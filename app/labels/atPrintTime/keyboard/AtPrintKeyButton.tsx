/*
 * Draws one key with a text, an icon or both, and leaves what a press does to the caller. The
 * key's type chooses its colours from FACES and how it answers a touch. Its width is a share of
 * the row, so keys fill the row whatever the screen's size.
 */
import { Pressable, type PressableProps, StyleSheet } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Icon,
  type IconName,
  layoutMetrics,
  Text,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";
import { KEEPS_FOCUS } from "../../../components/focus";

type KeyRole = "action" | "default" | "primary" | "return";

interface Props extends Pick<PressableProps, "disabled" | "onPress" | "onPressIn" | "onPressOut"> {
  /**
   * Required, because a key may show an icon alone.
   */
  readonly accessibilityLabel: string;
  /** Shown on the key. */
  readonly text?: string;
  readonly icon?: IconName;
  /** How many keys wide it is. */
  readonly span?: number;
  readonly type?: KeyRole;
  /** Marks the chosen one of several keys. */
  readonly isPressed?: boolean;
}

/**
 * The colours of each type, as names in the theme. The satisfies clause makes the compiler reject
 * a type without colours or a name that the theme lacks.
 */
const FACES = {
  action: { fill: "gray100", face: "textMuted" },
  default: { fill: "background", face: "text" },
  primary: { fill: "blue500", face: "white1" },
  return: { fill: "gray600", face: "textInverted" },
} as const satisfies Record<KeyRole, Record<"fill" | "face", keyof AppTheme["colors"]>>;

/** A key that fills its place in the row. The flow's keyboards and its scale have such keys. */
export const AtPrintKeyButton = ({
  accessibilityLabel,
  text,
  icon,
  span = 1,
  type = "default",
  isPressed,
  disabled,
  ...presses
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const { fill, face } = FACES[type];
  // Disabling a key changes the colour of its text and icon; its fill stays.
  const color = disabled ? colors.disabled : colors[face];
  return (
    <Pressable
      {...presses}
      {...KEEPS_FOCUS}
      role="button"
      aria-label={accessibilityLabel}
      aria-pressed={isPressed}
      disabled={disabled}
      style={({ pressed }) => [
        styles.key,
        { flex: span, backgroundColor: colors[fill] },
        pressed && (type === "default" || type === "action" ? styles.pressed : styles.faded),
      ]}
    >
      {icon && <Icon name={icon} size={layoutMetrics.icon.med} color={color} />}
      {text !== undefined && (
        <Text variant="h6" selectable={false} numberOfLines={1} style={{ color }}>
          {text}
        </Text>
      )}
    </Pressable>
  );
};

/**
 * The pressed style comes after the fill in the key's style list and so replaces it. Light keys
 * turn blue this way, while primary and return keys keep their colour and fade to 0.7.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    key: {
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      userSelect: "none",
      ...FOCUS_RING_INSIDE,
    },
    pressed: { backgroundColor: colors.blue100 },
    faded: { opacity: 0.7 },
  });
