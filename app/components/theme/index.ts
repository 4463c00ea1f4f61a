export {
  READABLE,
  VISIBLE,
  adjustTransparency,
  formatColor,
  getContrast,
  getForegroundColor,
  getIconForeground,
} from "./color";
export { Orientation, useDimensions } from "./dimensions";
export { FOCUS_RING_INSIDE } from "./focusRing";
export { HOLDABLE } from "./holdable";
export { isTabletOrBigger } from "./isMobile";
export { layoutMetrics, ROWS_COLUMN } from "./layoutMetrics";
export { KEEPS_COLORS, RAISED, RAISED_CONTROL } from "./highContrast";
export { SCREEN_ORIENTATION, SCREEN_SIZE, useStylesheet } from "./mediaQueries";
export { type AppTheme, ThemeProvider, darkTheme, lightTheme, useAppTheme } from "./theme";
export { TEXT_SCALE, type TextVariant, typography } from "./typography";
export { useDynamicStyleSheet } from "./useDynamicStyleSheet";
