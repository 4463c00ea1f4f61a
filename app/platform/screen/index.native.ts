import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import { Dimensions } from "react-native";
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
  textScale: () => 1,
  fontFamily: (name) => name,
};
