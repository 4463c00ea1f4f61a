import type { SlidingPanelProps } from "./types";

type Side = SlidingPanelProps["side"];

export const checkIsVertical = (side: Side): boolean => side === "top" || side === "bottom";

/** The sign of a way towards the side. */
export const getOutwards = (side: Side): 1 | -1 => (side === "left" || side === "top" ? -1 : 1);
