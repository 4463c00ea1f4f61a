export { NavigationRow } from "./NavigationRow";
export { NoticeRow } from "./NoticeRow";
export { SplitRow } from "./SplitRow";
export { SwitchRow } from "./SwitchRow";
