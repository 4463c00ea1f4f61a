import type { Screen } from "./types";

export type * from "./types";

/** Node has no screen that could be kept on. */
export const screen: Screen = {
  keepAwake: async () => "unavailable",
  hideSplash: () => {},
  width: () => 1280,
  textScale: () => 1,
  fontFamily: (name) => name,
};
