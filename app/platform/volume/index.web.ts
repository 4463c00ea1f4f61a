import type { Volume } from "./types";

export type * from "./types";

/** A page cannot change how loud its device is. */
export const volume: Volume | null = null;
