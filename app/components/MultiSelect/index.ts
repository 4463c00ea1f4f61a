export { MultiSelect, type MultiSelectProps } from "./MultiSelect";
export { MultiSelectItem } from "./MultiSelectItem";
