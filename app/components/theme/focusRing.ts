/**
 * Draws the ring of the focus inside an element, where others or the edge of the window would cover a ring around it.
 * It is as wide as the ring in `page.css`.
 */
export const FOCUS_RING_INSIDE = { outlineOffset: -3 } as const;
