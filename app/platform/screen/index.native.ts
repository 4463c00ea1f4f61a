import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import { Appearance as System, Dimensions } from "react-native";
import type { Screen } from "./types";

export type * from "./types";

export const screen: Screen = {
  async keepAwake(on) {
    await (on ? activateKeepAwakeAsync() : deactivateKeepAwake());
    return "done";
  },
  // The system takes its own splash away with the first picture of the application.
  hideSplash: () => {},
  width: () => Dimensions.get("window").width,
  appearance: () => (System.getColorScheme() === "dark" ? "dark" : "light"),
  subscribeAppearance(listener) {
    const subscription = System.addChangeListener(({ colorScheme }) =>
      listener(colorScheme === "dark" ? "dark" : "light"),
    );
    return () => subscription.remove();
  },
};
