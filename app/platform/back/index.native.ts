import { BackHandler } from "react-native";
import type { Back } from "./types";

export type * from "./types";

let position = 0;

export const back: Back = {
  moveTo(next) {
    position = next;
  },
  subscribe(listener) {
    // Where the listener gives false, Android puts the application into the background.
    const subscription = BackHandler.addEventListener("hardwareBackPress", () => listener(position - 1));
    return () => subscription.remove();
  },
  intercept(listener) {
    const subscription = BackHandler.addEventListener("hardwareBackPress", () => {
      listener();
      return true;
    });
    return () => subscription.remove();
  },
};
