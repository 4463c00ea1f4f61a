export type { CommitItemChange, NumberPadItem } from "./NumberPadContainer";
export { NumberPadWrapper } from "./NumberPadWrapper";
export { useNumberPad } from "./useNumberPad";
