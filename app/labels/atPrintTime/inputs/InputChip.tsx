/*
 * Draws the pressable chip that stands for an input's value in a row. Two flags choose its looks:
 * isActive decides between the resting look and a blue border, and hasValue whether an active chip
 * is filled. The border keeps its width in each state, so a change of state recolours the chip
 * without resizing it.
 */
import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { type AppTheme, layoutMetrics, Text, Touchable, useDynamicStyleSheet } from "../../../components";

interface Props {
  readonly text: string;
  readonly accessibilityLabel?: string;
  readonly isActive?: boolean;
  readonly hasValue: boolean;
  readonly icon?: ReactNode;
  readonly onPress: () => void;
}

/** The chosen value, or an invitation to choose one. */
export const InputChip = ({ text, accessibilityLabel, isActive = false, hasValue, icon, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // An active chip with a value is filled, an active one without is outlined. A resting chip has
  // the same look with or without a value.
  const look = isActive ? (hasValue ? styles.filled : styles.outlined) : styles.resting;
  // At rest, a missing value mutes the text. With a value this gives false, which a style array
  // skips.
  const face = isActive ? (hasValue ? styles.onFill : styles.onOutline) : !hasValue && styles.prompt;
  return (
    <Touchable aria-label={accessibilityLabel} onPress={onPress} style={[styles.chip, look]}>
      {icon}
      <Text numberOfLines={2} style={[styles.text, face]}>
        {text}
      </Text>
    </Touchable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    chip: {
      flexShrink: 1,
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingHorizontal: 16,
      borderWidth: 3,
      borderRadius: layoutMetrics.touchTarget / 2,
    },
    text: { flexShrink: 1 },
    resting: { backgroundColor: colors.gray200, borderColor: colors.gray200 },
    outlined: { backgroundColor: colors.background, borderColor: colors.blue500 },
    filled: { backgroundColor: colors.blue500, borderColor: colors.blue500 },
    prompt: { color: colors.textMuted },
    onOutline: { color: colors.primary },
    onFill: { color: colors.white1 },
  });
