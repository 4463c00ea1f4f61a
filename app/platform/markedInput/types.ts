import type { ComponentType, Ref } from "react";
import type { KeyDownEvent, StyleProp, TextInputInstance, TextInputProps, TextStyle } from "react-native";

interface MarkedText {
  readonly text: string;
  readonly isMarked: boolean;
}

export interface MarkedInputProps extends Pick<
  TextInputProps,
  "aria-label" | "onBlur" | "onFocus" | "placeholder" | "placeholderTextColor" | "readOnly"
> {
  readonly ref?: Ref<TextInputInstance>;
  /** The parts of the shown text, in their order. */
  readonly parts: readonly MarkedText[];
  readonly markColor: string;
  /** The place of the caret, for when `parts` differ from what people have typed. */
  readonly caret: number;
  /** Called with the typed text. `onCaretMove` is called with the place of the caret. */
  readonly onChangeText: (text: string) => void;
  readonly onCaretMove: (caret: number) => void;
  /** Called only for a real keyboard, not for that of the screen. */
  readonly onKeyDown?: (event: KeyDownEvent) => void;
  /** The style of its text. The field grows with the text, and is at least as high as its place. */
  readonly style?: StyleProp<TextStyle>;
}

/** A field of several lines in which parts of the text are bold and in a colour of their own. */
export type MarkedInput = ComponentType<MarkedInputProps>;
