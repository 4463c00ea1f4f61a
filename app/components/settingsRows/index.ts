export { SplitRow } from "./SplitRow";
export { SwitchRow } from "./SwitchRow";
