export { AppBar, AppBar as default, type AppBarRef, subInfoBarStyle } from "./AppBar";
export { CheckMark, FloatingMenu, FloatingMenuItem } from "./FloatingMenu";
