/** For what touches others or the edge of the window, which would cover a ring around it. As wide as the ring in `page.css`. */
export const FOCUS_RING_INSIDE = { outlineOffset: -3 } as const;
