export { addInput, clearInput, deleteInput, getNewInputValue } from "./input";
export { NumberPad } from "./NumberPad";
