export { ContextMenu } from "./ContextMenu";
export { MenuButton, MenuButtonTypes } from "./MenuButton";
export type { MenuOption } from "./MenuOptionsSheet";
