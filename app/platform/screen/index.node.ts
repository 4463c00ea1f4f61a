import { createListeners } from "../listeners";
import type { Appearance, Screen } from "./types";

export type * from "./types";

const changes = createListeners<Appearance>();
let appearance: Appearance = "light";

/** There is none: it cannot be kept on, and its appearance is what a test says. */
export const screen: Screen = {
  keepAwake: async () => "unavailable",
  hideSplash: () => {},
  width: () => 1280,
  appearance: () => appearance,
  subscribeAppearance: changes.add,
};

export const testScreen = {
  setAppearance(next: Appearance): void {
    appearance = next;
    changes.tell(next);
  },
};
