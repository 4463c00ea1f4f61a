import { type StyleProp, View, type ViewStyle } from "react-native";
import { t } from "../core/translator";
import { TransitionView } from "../platform/transitionView";
import { motion } from "./theme/motion";

interface Props {
  /** From 0 to 1. */
  readonly progress: number;
  readonly barStyle?: StyleProp<ViewStyle>;
  readonly trackStyle?: StyleProp<ViewStyle>;
  readonly accessibilityLabel?: string;
}

/** A bar in the caller's own look that glides to each new value. `ProgressBar` has the house's look. */
export const AnimatedProgressBar = ({
  progress,
  barStyle,
  trackStyle,
  accessibilityLabel = t("Progress"),
}: Props) => {
  // 0.29 * 100 is a little less than 29.
  const percent = Number((Math.min(1, Math.max(0, progress)) * 100).toFixed(6));
  return (
    <View
      role="progressbar"
      aria-label={accessibilityLabel}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.floor(percent)}
      style={trackStyle}
    >
      <TransitionView style={[GLIDING, barStyle, { width: `${percent}%` }]} />
    </View>
  );
};

const GLIDING = motion({
  transitionProperty: "width",
  transitionDuration: "200ms",
  // A named curve, since Android and iOS know no others.
  transitionTimingFunction: "ease-in-out",
});
