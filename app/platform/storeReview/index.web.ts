import type { StoreReview } from "./types";

export type * from "./types";

/** Never available, since a page doesn't come from a store. */
export const storeReview: StoreReview = { isAvailable: async () => false, request: async () => false };
