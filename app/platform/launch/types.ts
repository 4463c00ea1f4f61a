import type { ComponentType } from "react";

/**
 * Hands the root component to the platform, which draws it on its whole screen. `firstRoute` resolves when there is
 * something to draw.
 */
export type Launch = (name: string, root: ComponentType, firstRoute?: Promise<void>) => void;
