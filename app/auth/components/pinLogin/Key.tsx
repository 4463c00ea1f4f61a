import { Pressable, StyleSheet } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  Text,
  type TextVariant,
  layoutMetrics,
  useDynamicStyleSheet,
} from "../../../components";
import { ModalSize, useModalSize } from "./LoginModal";

interface Props {
  readonly label: string;
  readonly onPress: () => void;
  readonly icon?: IconName;
  /** For a key that enters nothing, such as "Cancel". */
  readonly secondary?: boolean;
  /** How many keys wide it is. */
  readonly span?: number;
  /** No name begins with this letter. It can still be pressed, and then says so. */
  readonly faint?: boolean;
  readonly disabled?: boolean;
}

const VARIANTS: Readonly<Record<ModalSize, readonly [key: TextVariant, secondary: TextVariant]>> = {
  [ModalSize.SMALL]: ["h6", "subtitle1"],
  [ModalSize.MEDIUM]: ["h5", "h6"],
  [ModalSize.LARGE]: ["h4", "h5"],
};

/** A key of the letter pad or PIN pad. */
export const Key = ({
  label,
  onPress,
  icon,
  secondary = false,
  span = 1,
  faint = false,
  disabled = false,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const size = useModalSize();
  const [variant, secondaryVariant] = VARIANTS[size];
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.key,
        { flex: span },
        secondary && styles.secondary,
        pressed && styles.pressed,
      ]}
    >
      {({ pressed }) => {
        const text = [
          styles.text,
          (secondary || faint) && styles.muted,
          disabled && styles.disabled,
          pressed && styles.pressedText,
        ];
        return (
          <>
            {icon && <Icon name={icon} size={layoutMetrics.icon.lg} style={text} />}
            {(!icon || size === ModalSize.LARGE) && (
              <Text
                variant={icon ? "body2" : secondary ? secondaryVariant : variant}
                selectable={false}
                style={text}
              >
                {label}
              </Text>
            )}
          </>
        );
      }}
    </Pressable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    key: {
      alignItems: "center",
      justifyContent: "center",
      outlineOffset: -4,
      userSelect: "none",
      backgroundColor: colors.surface,
    },
    secondary: { backgroundColor: colors.gray50 },
    pressed: { backgroundColor: colors.blue100 },
    text: { color: colors.text },
    muted: { color: colors.placeholder },
    disabled: { color: colors.disabled },
    pressedText: { color: colors.primary },
  });
