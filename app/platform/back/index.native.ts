import { BackHandler } from "react-native";
import type { Back } from "./types";

export type * from "./types";

let position = 0;

export const back: Back = {
  moveTo(next) {
    position = next;
  },
  subscribe(listener) {
    const subscription = BackHandler.addEventListener("hardwareBackPress", () => {
      // On the first route the system does what it does: it puts the application aside.
      if (position === 0) return false;
      listener(position - 1);
      return true;
    });
    return () => subscription.remove();
  },
};
