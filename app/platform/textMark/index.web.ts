import type { TakeTextMark } from "./types";

export const takeTextMark: TakeTextMark = () => {
  const field = document.activeElement;
  if (!(field instanceof HTMLInputElement)) return false;
  const { selectionStart, selectionEnd, value } = field;
  const isMarked = value !== "" && selectionStart === 0 && selectionEnd === value.length;
  if (isMarked) field.setSelectionRange(value.length, value.length);
  return isMarked;
};
