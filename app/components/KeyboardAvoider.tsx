import type { ReactNode } from "react";
import { KeyboardAvoidingView, type StyleProp, type ViewStyle } from "react-native";

interface Props {
  readonly style?: StyleProp<ViewStyle>;
  /** The height in points of what is above it on the screen. */
  readonly offset?: number;
  readonly children: ReactNode;
}

/** Keeps its children above the keyboard of the screen. The page is smaller then, so only the offset is left to do. */
export const KeyboardAvoider = ({ style, offset, children }: Props) => (
  <KeyboardAvoidingView
    behavior="padding"
    enabled={offset !== undefined}
    keyboardVerticalOffset={offset}
    style={style}
  >
    {children}
  </KeyboardAvoidingView>
);
