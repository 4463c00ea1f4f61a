import type { Permissions } from "./types";

export type * from "./types";

/** Browsers ask by themselves, at the first use. */
export const permissions: Permissions = { check: async () => true, request: async () => "granted" };
