import { StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet } from "./theme";
import { motion } from "./theme/motion";

interface Props {
  /** Between 0 and 1. Without it the bar shows that something goes on, and no measure. */
  readonly progress?: number;
  readonly accessibilityLabel: string;
}

/** As wide as its place. */
export const ProgressBar = ({ progress, accessibilityLabel }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const percent = progress === undefined ? undefined : Math.floor(Math.min(Math.max(progress, 0), 1) * 100);
  return (
    <View
      role="progressbar"
      aria-label={accessibilityLabel}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={styles.track}
    >
      <View
        style={[
          styles.bar,
          percent === undefined ? styles.unmeasured : [styles.measured, { width: `${percent}%` }],
        ]}
      />
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    track: {
      height: 8,
      alignSelf: "stretch",
      borderRadius: 4,
      overflow: "hidden",
      backgroundColor: colors.blue100,
    },
    bar: {
      position: "absolute",
      top: 0,
      bottom: 0,
      left: 0,
      borderRadius: 4,
      backgroundColor: colors.blue500,
    },
    measured: motion({ transitionProperty: "width", transitionDuration: "300ms" }),
    unmeasured: {
      width: "40%",
      ...motion({
        animationKeyframes: { "0%": { left: "-40%" }, "100%": { left: "100%" } },
        animationDuration: "1400ms",
        animationTimingFunction: "ease-in-out",
        animationIterationCount: "infinite",
      }),
    },
  });
