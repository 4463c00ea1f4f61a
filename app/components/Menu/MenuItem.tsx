/*
 * Draws one entry of a menu, with optional icons on both sides of its title. It is a plain menu
 * item or one of several choices, depending on whether isChecked is given. The state of the entry
 * decides its look and what it tells screen readers.
 */
import type { ReactNode } from "react";
import { Pressable, type StyleProp, StyleSheet, type TextStyle } from "react-native";
import { Text } from "../Text";
import { type AppTheme, FOCUS_RING_INSIDE, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { choiceRole } from "./choiceRole";

interface Props {
  readonly title: string;
  readonly onPress?: () => void;
  /**
   * Independent of isChecked: this sets the background and aria-current, but leaves the role as it
   * is.
   */
  readonly selected?: boolean;
  /** For an entry that is one of several choices: whether it is the chosen one. */
  readonly isChecked?: boolean;
  readonly disabled?: boolean;
  readonly leadingIcon?: ReactNode;
  readonly trailingIcon?: ReactNode;
  readonly titleStyle?: StyleProp<TextStyle>;
}

export const MenuItem = ({
  title,
  onPress,
  selected = false,
  isChecked,
  disabled = false,
  leadingIcon,
  trailingIcon,
  titleStyle,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // An isChecked of false still makes the entry a choice; only undefined makes it a plain item.
  // The label is the title alone, so icons add nothing to the name.
  return (
    <Pressable
      {...(isChecked === undefined ? { role: "menuitem" } : choiceRole(isChecked))}
      aria-label={title}
      aria-current={selected || undefined}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        selected && styles.selected,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {leadingIcon}
      <Text style={[styles.title, titleStyle]}>{title}</Text>
      {trailingIcon}
    </Pressable>
  );
};

/**
 * While a selected entry is pressed, the pressed background wins, as it comes later in the row's
 * list.
 */
const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 8,
      ...FOCUS_RING_INSIDE,
    },
    selected: { backgroundColor: dark ? colors.blueA3 : colors.blue50 },
    pressed: { backgroundColor: colors.gray200 },
    disabled: { opacity: 0.38 },
    title: { flex: 1 },
  });
