/*
 * Puts the content of a card into a bordered box, whose border colour tells the severity. The same
 * style goes to a Touchable or to a plain View, so a card looks alike whether or not it can be
 * pressed.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, layoutMetrics, Touchable, useDynamicStyleSheet } from "../../../components";
import type { Severity } from "./issues";

export const MAX_NUM_LINES_FOR_NAME = 2;

interface Props {
  /** How urgent the device's worst alert is. */
  readonly severity?: Severity;
  /** Without it the card can't be pressed. */
  readonly onPress?: () => void;
  readonly children: ReactNode;
}

/** The card of one device on the dashboard. */
export const CardFrame = ({ severity, onPress, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // The later style wins, so a severity replaces the border colour of the card. Without one the
  // divider colour stays.
  const style = [styles.card, severity && styles[severity]];
  return onPress ? (
    <Touchable onPress={onPress} style={style}>
      {children}
    </Touchable>
  ) : (
    <View style={style}>{children}</View>
  );
};

/**
 * The severity is used as a key here, so critical and warning must keep the names of its values.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      gap: 8,
      padding: 14,
      borderWidth: 2,
      borderRadius: layoutMetrics.borderRadius.med,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    critical: { borderColor: colors.error },
    warning: { borderColor: colors.yellow600 },
  });
