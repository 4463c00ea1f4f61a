export { SelectDate } from "./SelectDate";
export * from "./timeOptions";
export { ValuePicker } from "./ValuePicker";
export { WheelPicker, WheelPicker as WheelPickerAndroid } from "./WheelPicker";
