import type { ExternalScreens } from "./types";

export type * from "./types";

export const externalScreens: ExternalScreens = { subscribe: () => () => {}, View: () => null };
