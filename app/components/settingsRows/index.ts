export { NavigationRow } from "./NavigationRow";
export { SettingsPage } from "./SettingsPage";
export { SplitRow } from "./SplitRow";
export { SwitchRow } from "./SwitchRow";
