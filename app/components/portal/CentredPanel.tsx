import type { ReactNode } from "react";
import { type KeyDownEvent, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { KeyboardAvoider } from "../KeyboardAvoider";
import { RAISED, type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { motion } from "../theme/motion";
import { Layer } from "./Layer";

interface Props {
  /** Names the pop-up where it has no `DialogTitle`. */
  readonly accessibilityLabel?: string;
  /** Called by a press beside the panel, the Escape key and the system's way back. */
  readonly onDismiss?: () => void;
  /** See `DialogFrame`. */
  readonly onLedAway?: () => void;
  readonly onKeyDown?: (event: KeyDownEvent) => void;
  readonly staysWhenPressedBeside?: boolean;
  /** Leaves no margin to the edges of the screen. */
  readonly fillsScreen?: boolean;
  readonly keyboardOffset?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** A pop-up in the middle of the screen, as high as it needs to be. */
export const CentredPanel = ({
  accessibilityLabel,
  onDismiss,
  onLedAway,
  onKeyDown,
  staysWhenPressedBeside,
  fillsScreen = false,
  keyboardOffset,
  style,
  children,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Layer
      accessibilityLabel={accessibilityLabel}
      onDismiss={onDismiss}
      onLedAway={onLedAway}
      onKeyDown={onKeyDown}
      staysWhenPressedBeside={staysWhenPressedBeside}
    >
      <KeyboardAvoider offset={keyboardOffset} style={[styles.place, !fillsScreen && styles.apart]}>
        <View style={[styles.panel, !fillsScreen && styles.margin, style]}>{children}</View>
      </KeyboardAvoider>
    </Layer>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    place: {
      flex: 1,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      pointerEvents: "box-none",
    },
    apart: { paddingVertical: 16 },
    // A margin and no padding around it, in which a width in percent would be less.
    margin: { marginHorizontal: 16 },
    panel: {
      flexShrink: 1,
      maxHeight: "100%",
      overflow: "hidden",
      borderRadius: layoutMetrics.borderRadius.lg,
      backgroundColor: colors.surface,
      ...RAISED,
      boxShadow: "0 12px 40px #00000040",
      ...motion({
        animationKeyframes: {
          "0%": { opacity: 0, transform: [{ scale: 0.96 }] },
          "100%": { opacity: 1, transform: [{ scale: 1 }] },
        },
        animationDuration: "150ms",
        animationTimingFunction: "ease-out",
      }),
    },
  });
