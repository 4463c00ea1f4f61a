import type { ReactElement } from "react";
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { Touchable } from "../../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";

interface Props {
  readonly children: ReactElement;
  readonly onPress: () => void;
  readonly accessibilityLabel: string;
  /** Only looks disabled: `onPress` is still called, and decides. */
  readonly disabled?: boolean;
  readonly isBusy?: boolean;
  readonly styleOverride?: StyleProp<ViewStyle>;
  readonly noHitSlop?: boolean;
}

/** The row beside the value can be pressed too, since wet fingers don't land exactly. */
const HIT_SLOP = { top: 25, bottom: 25, left: 1000, right: 50 };

/** The value of an item, as a button. */
export const ItemValueBox = ({
  children,
  onPress,
  accessibilityLabel,
  disabled = false,
  isBusy,
  styleOverride,
  noHitSlop = false,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Touchable
      aria-label={accessibilityLabel}
      aria-disabled={disabled}
      aria-busy={isBusy}
      hitSlop={noHitSlop ? undefined : HIT_SLOP}
      onPress={onPress}
      style={[styles.box, styleOverride, disabled && styles.disabled]}
    >
      {children}
    </Touchable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    box: {
      height: 50,
      minWidth: 150,
      margin: 5,
      justifyContent: "center",
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: colors.border,
      backgroundColor: colors.gray100,
    },
    disabled: { opacity: 0.38 },
  });
