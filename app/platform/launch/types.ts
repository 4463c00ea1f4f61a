import type { ComponentType } from "react";

/** Hands the root component to the platform, which draws it on its whole screen. */
export type Launch = (name: string, root: ComponentType) => void;
