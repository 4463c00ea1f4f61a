import type { StoreReview } from "./types";

export type * from "./types";

/** A page comes from no store. */
export const storeReview: StoreReview = { isAvailable: async () => false, request: async () => false };
