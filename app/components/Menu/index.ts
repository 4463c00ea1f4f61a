export { ContextMenu } from "./ContextMenu";
export { MenuButton } from "./MenuButton";
export type { MenuOption } from "./MenuOptionsSheet";
