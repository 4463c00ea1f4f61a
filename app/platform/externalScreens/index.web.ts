import type { ExternalScreens } from "./types";

export type * from "./types";

/** A page has one screen. */
export const externalScreens: ExternalScreens = { subscribe: () => () => {}, View: () => null };
