/**
 * For what stands above the rest by its shadow alone. Where the device draws neither shadows nor backgrounds, the edge is
 * seen.
 */
export const RAISED = { outlineWidth: 1, outlineStyle: "solid", outlineColor: "transparent" } as const;
