import { useState } from "react";
import type { TextInputProps, TextStyle } from "react-native";
import type { UseHiddenText } from "./types";

const DOT = "•";

interface Typed {
  readonly value: string;
  /** What the field has of it. */
  readonly shown: string;
  readonly selection?: TextInputProps["selection"];
}

/**
 * The field itself has only dots. Browsers offer to keep what is in a password field, and show it to whoever comes next. What
 * is in any other field, screen readers read out.
 */
export const useHiddenText: UseHiddenText = ({ value, onChangeText, accept }) => {
  const dots = DOT.repeat(value.length);
  const [typed, setTyped] = useState<Typed>({ value, shown: dots });
  return {
    value: typed.value === value ? typed.shown : dots,
    selection: typed.selection,
    // Hides what a keyboard composes, which has to stay in the field until it has finished.
    style: { WebkitTextSecurity: "disc" } as TextStyle,
    onBlur: () => setTyped({ value, shown: dots }),
    onChange({ nativeEvent }) {
      const { target, isComposing } = nativeEvent as unknown as InputEvent;
      const { value: text, selectionEnd } = target as HTMLInputElement;
      // Whatever somebody has changed ends at the caret, and begins behind the dots.
      const caret = selectionEnd ?? text.length;
      const begin = text.slice(0, caret).search(/[^•]|$/);
      const after = value.slice(Math.max(0, value.length - (text.length - caret)));
      const before = value.slice(0, Math.min(begin, value.length - after.length));
      const upToCaret = before + accept(text.slice(begin, caret));
      const next = upToCaret + after;
      setTyped(
        isComposing
          ? { value: next, shown: text }
          : {
              value: next,
              shown: DOT.repeat(next.length),
              // A browser puts the caret at the end of a text that the page has changed.
              selection: { start: upToCaret.length, end: upToCaret.length },
            },
      );
      onChangeText(next);
    },
  };
};
