import type { Cookies } from "./types";

export type * from "./types";

/** There are no web pages here. */
export const cookies: Cookies = { clear: async () => {} };
