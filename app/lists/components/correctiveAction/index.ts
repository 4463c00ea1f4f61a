export { REPEAT_TYPE as RepeatType } from "../../../listEngine/kit/correctiveAction";
export { ActionButton, REQUIRED_ICON } from "./ActionButton";
export { CorrectiveActionButton } from "./buttons";
export { CreateCorrectiveActionDrawer } from "./CreateCorrectiveActionDrawer";
