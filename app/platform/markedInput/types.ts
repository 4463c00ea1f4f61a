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
  /** What it shows, one after the other. */
  readonly parts: readonly MarkedText[];
  readonly markColor: string;
  /** Where people go on writing when `parts` hold something else than they typed. */
  readonly caret: number;
  /** Hears the text as people have typed it. `onCaretMove` hears where they go on. */
  readonly onChangeText: (text: string) => void;
  readonly onCaretMove: (caret: number) => void;
  /** Only where there is a real keyboard. */
  readonly onKeyDown?: (event: KeyDownEvent) => void;
  /** The style of its text. The field grows with the text, and is at least as high as its place. */
  readonly style?: StyleProp<TextStyle>;
}

/** A field of several lines in which parts of the text are bold and in a colour of their own. */
export type MarkedInput = ComponentType<MarkedInputProps>;
