export { AppBar, AppBar as default, type AppBarRef, subInfoBarStyle } from "./AppBar";
export { FloatingMenu, FloatingMenuItem } from "./FloatingMenu";
