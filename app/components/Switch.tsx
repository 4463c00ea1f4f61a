import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";
import { motion } from "./theme/motion";

interface Props {
  readonly value: boolean;
  readonly onValueChange: (value: boolean) => void;
  readonly disabled?: boolean;
  readonly accessibilityLabel: string;
  readonly style?: StyleProp<ViewStyle>;
}

export const Switch = ({ value, onValueChange, disabled = false, accessibilityLabel, style }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Pressable
      role="switch"
      aria-checked={value}
      aria-label={accessibilityLabel}
      disabled={disabled}
      onPress={() => onValueChange(!value)}
      style={[styles.area, disabled && { opacity: value ? 0.4 : 0.6 }, style]}
    >
      <View style={[styles.track, value && styles.trackOn]}>
        <View style={[styles.thumb, value && styles.thumbOn]} />
      </View>
    </Pressable>
  );
};

const WIDTH = 52;
const HEIGHT = 32;
const GAP = 4;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    area: { minWidth: WIDTH, minHeight: layoutMetrics.touchTarget, justifyContent: "center" },
    track: {
      width: WIDTH,
      height: HEIGHT,
      padding: GAP,
      borderRadius: HEIGHT / 2,
      backgroundColor: colors.border,
      ...motion({ transitionProperty: "background-color", transitionDuration: "150ms" }),
    },
    trackOn: { backgroundColor: colors.blue500 },
    thumb: {
      width: HEIGHT - 2 * GAP,
      height: HEIGHT - 2 * GAP,
      borderRadius: HEIGHT / 2,
      backgroundColor: colors.white1,
      boxShadow: "0 1px 3px #00000040",
      ...motion({ transitionProperty: "transform", transitionDuration: "150ms" }),
    },
    thumbOn: { transform: [{ translateX: WIDTH - HEIGHT }] },
  });
