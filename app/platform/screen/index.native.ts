import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import { Appearance as System } from "react-native";
import type { Screen } from "./types";

export type * from "./types";

export const screen: Screen = {
  async keepAwake(on) {
    await (on ? activateKeepAwakeAsync() : deactivateKeepAwake());
    return "done";
  },
  // The system takes its own splash away with the first picture of the application.
  hideSplash: () => {},
  appearance: () => (System.getColorScheme() === "dark" ? "dark" : "light"),
  subscribeAppearance(listener) {
    const subscription = System.addChangeListener(({ colorScheme }) =>
      listener(colorScheme === "dark" ? "dark" : "light"),
    );
    return () => subscription.remove();
  },
};
