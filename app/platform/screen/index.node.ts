import type { Screen } from "./types";

export type * from "./types";

/** There is none, so it cannot be kept on. */
export const screen: Screen = {
  keepAwake: async () => "unavailable",
  hideSplash: () => {},
  width: () => 1280,
  textScale: () => 1,
  fontFamily: (name) => name,
};
