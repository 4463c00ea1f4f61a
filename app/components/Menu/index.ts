export { ContextMenu } from "./ContextMenu";
export { MenuButton, MenuButtonTypes, type MenuOption } from "./MenuButton";
