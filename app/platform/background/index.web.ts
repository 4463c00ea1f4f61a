import type { Background } from "./types";

export type * from "./types";

/** Does nothing, since browsers don't run pages that aren't open. */
export const background: Background = { configure: async () => "restricted" };
