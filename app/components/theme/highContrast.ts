import type { ViewStyle } from "react-native";

/**
 * An edge for elements that are set apart only by their shadow or background. It becomes visible in high contrast,
 * where the device draws neither.
 */
export const RAISED = { outlineWidth: 1, outlineStyle: "solid", outlineColor: "transparent" } as const;

/** The same for controls, whose outline is the ring that shows the focus. */
export const RAISED_CONTROL = { borderWidth: 1, borderColor: "transparent" } as const;

/** Keeps colours that have a meaning, which high contrast would replace by a single one. */
export const KEEPS_COLORS = { forcedColorAdjust: "none" } as ViewStyle;
