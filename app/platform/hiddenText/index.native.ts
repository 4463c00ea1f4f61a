import type { UseHiddenText } from "./types";

export const useHiddenText: UseHiddenText = ({ value, onChangeText, accept }) => ({
  value,
  onChangeText: (text) => onChangeText(accept(text)),
  secureTextEntry: true,
});
