export { defaultIconExtractor, MultiSelect, type MultiSelectProps } from "./MultiSelect";
export { MultiSelectItem } from "./MultiSelectItem";
