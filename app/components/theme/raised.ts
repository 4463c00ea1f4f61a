/** For what only its shadow or background sets apart. Where the device draws neither, the edge is seen. */
export const RAISED = { outlineWidth: 1, outlineStyle: "solid", outlineColor: "transparent" } as const;

/** The same for controls, whose outline is the ring that shows the focus. */
export const RAISED_CONTROL = { borderWidth: 1, borderColor: "transparent" } as const;
