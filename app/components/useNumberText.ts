import { useState } from "react";
import type { TextInputProps } from "react-native";
import { withOurDigits } from "../core/numbers/numberText";

type TextProps = Pick<TextInputProps, "value" | "onChangeText">;

const KEYBOARDS: readonly unknown[] = [
  "numeric",
  "decimal",
  "tel",
  "number-pad",
  "phone-pad",
  "numbers-and-punctuation",
];

export const hasKeyboardForNumbers = ({ inputMode, keyboardType }: TextInputProps): boolean =>
  KEYBOARDS.includes(inputMode ?? keyboardType);

/**
 * Lets a field for a number take the digits and signs of any keyboard: `onChangeText` gets ours. The field shows them as
 * they were typed, because a Japanese keyboard, which goes on composing them, would add them again to a changed text.
 */
export const useNumberText = ({ value, onChangeText }: TextProps): TextProps => {
  const [typed, setTyped] = useState("");
  return {
    value: withOurDigits(typed) === value ? typed : value,
    onChangeText(text) {
      setTyped(text);
      onChangeText?.(withOurDigits(text));
    },
  };
};
