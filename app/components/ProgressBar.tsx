/*
 * Draws a track with a bar in one of two ways. A known `progress` goes on to
 * `AnimatedProgressBar`; without one, a short piece slides through the track again and again. Both
 * share the track and bar styles of one themed sheet.
 */
import { StyleSheet, View } from "react-native";
import { AnimatedProgressBar } from "./AnimatedProgressBar";
import { type AppTheme, useDynamicStyleSheet } from "./theme";
import { motion } from "./theme/motion";

interface Props {
  /** Between 0 and 1. Without it the bar only shows that something is going on. */
  readonly progress?: number;
  readonly accessibilityLabel: string;
}

/** A progress bar as wide as its parent. */
export const ProgressBar = ({ progress, accessibilityLabel }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // Compared with `undefined`, so that 0 counts as measured.
  if (progress !== undefined)
    return (
      <AnimatedProgressBar
        progress={progress}
        accessibilityLabel={accessibilityLabel}
        trackStyle={styles.track}
        barStyle={styles.bar}
      />
    );
  return (
    <View role="progressbar" aria-label={accessibilityLabel} style={styles.track}>
      <View style={[styles.bar, styles.unmeasured]} />
    </View>
  );
};

/**
 * The sliding piece is 40% wide and runs from -40% to 100%, so it starts and ends just outside the
 * track, whose hidden overflow conceals the jump back.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    track: {
      height: 8,
      alignSelf: "stretch",
      borderRadius: 4,
      overflow: "hidden",
      backgroundColor: colors.blue100,
    },
    bar: { height: "100%", borderRadius: 4, backgroundColor: colors.blue500 },
    unmeasured: {
      position: "absolute",
      width: "40%",
      ...motion({
        animationKeyframes: { "0%": { left: "-40%" }, "100%": { left: "100%" } },
        animationDuration: "1400ms",
        animationTimingFunction: "ease-in-out",
        animationIterationCount: "infinite",
      }),
    },
  });
