import type { ReactNode } from "react";
import { KeyboardAvoidingView, type StyleProp, type ViewStyle } from "react-native";

interface Props {
  readonly style?: StyleProp<ViewStyle>;
  /** What stands above it on the screen, in points. */
  readonly offset?: number;
  readonly children: ReactNode;
}

/** Keeps its children above the keyboard of the screen. A browser makes the page smaller instead. */
export const KeyboardAvoider = ({ style, offset, children }: Props) => (
  <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={offset} style={style}>
    {children}
  </KeyboardAvoidingView>
);
