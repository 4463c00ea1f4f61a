import type { ViewStyle } from "react-native";

interface Motion {
  readonly transitionProperty?: string;
  readonly transitionDuration?: string;
  readonly transitionTimingFunction?: string;
  readonly animationKeyframes?: Readonly<Record<string, object>>;
  readonly animationDuration?: string;
  readonly animationTimingFunction?: string;
  readonly animationIterationCount?: number | "infinite";
}

/**
 * Movement that the browser runs by itself, however busy the script is, and without a library on the first screen.
 * Where the platform knows no such styles, things are at their end at once.
 */
export const motion = (styles: Motion): ViewStyle => styles as ViewStyle;
