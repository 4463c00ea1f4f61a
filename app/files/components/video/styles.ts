/*
 * Lets a screen restyle single parts of the player. Each style is optional, so an empty object
 * keeps the usual look.
 */
import type { StyleProp, TextStyle, ViewStyle } from "react-native";

/** Styles by which a screen changes parts of the player. */
export interface VideoStyles {
  readonly wrapper?: StyleProp<ViewStyle>;
  readonly videoWrapper?: StyleProp<ViewStyle>;
  readonly video?: StyleProp<ViewStyle>;
  readonly controls?: StyleProp<ViewStyle>;
  readonly controlButton?: StyleProp<ViewStyle>;
  readonly playControl?: StyleProp<ViewStyle>;
  readonly controlIcon?: StyleProp<TextStyle>;
  /**
   * For the play button, this takes the place of `controlIcon`, while `playControl` is added to
   * `controlButton`.
   */
  readonly playIcon?: StyleProp<TextStyle>;
  readonly seekBar?: StyleProp<ViewStyle>;
  readonly seekBarProgress?: StyleProp<ViewStyle>;
  readonly seekBarKnob?: StyleProp<ViewStyle>;
  readonly seekBarKnobSeeking?: StyleProp<ViewStyle>;
  readonly seekBarBackground?: StyleProp<ViewStyle>;
}
