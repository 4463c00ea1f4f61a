import type { Background } from "./types";

export type * from "./types";

/** Browsers run no page that nobody has open. */
export const background: Background = { configure: async () => "restricted" };
