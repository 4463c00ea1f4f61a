export { AppBar, type AppBarRef, subInfoBarStyle } from "./AppBar";
export { FloatingMenu } from "./FloatingMenu";
