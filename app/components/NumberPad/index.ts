export { NumberPad } from "./NumberPad";
