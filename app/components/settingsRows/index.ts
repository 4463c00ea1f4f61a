export { NavigationRow } from "./NavigationRow";
export { NoticeRow } from "./NoticeRow";
export { SettingsPage } from "./SettingsPage";
export { SplitRow } from "./SplitRow";
export { SwitchRow } from "./SwitchRow";
