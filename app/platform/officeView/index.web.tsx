/*
 * Gives null instead of a component, so callers must check before rendering.
 */
import type { OfficeView as Type } from "./types";

export const OfficeView: Type = null;
