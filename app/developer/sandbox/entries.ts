import type { SandboxEntry } from "./types";

/** One line for each, in the order of the menu. */
export const entries: readonly SandboxEntry[] = [];
