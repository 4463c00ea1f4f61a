import type { ViewStyle } from "react-native";

/** An edge for what only its shadow or background sets apart. It is seen only where the device draws neither. */
export const RAISED = { outlineWidth: 1, outlineStyle: "solid", outlineColor: "transparent" } as const;

/** The same for controls, whose outline is the ring that shows the focus. */
export const RAISED_CONTROL = { borderWidth: 1, borderColor: "transparent" } as const;

/** For what says something by its colours alone: they would all become one. */
export const KEEPS_COLORS = { forcedColorAdjust: "none" } as ViewStyle;
