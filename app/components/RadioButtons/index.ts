export { type RadioOption } from "./RadioButton";
export { RadioButtons } from "./RadioButtons";
export { type RadioSection, SingleSelectRadioButtons } from "./SingleSelectRadioButtons";
