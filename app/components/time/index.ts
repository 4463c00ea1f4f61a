export { SelectDate } from "./SelectDate";
export * from "./timeOptions";
export { ValuePicker } from "./ValuePicker";
