import { BackHandler } from "react-native";
import type { OnCloseRequest } from "./types";

export type * from "./types";

export const onCloseRequest: OnCloseRequest = (listener) => {
  const subscription = BackHandler.addEventListener("hardwareBackPress", () => {
    listener();
    return true;
  });
  return () => subscription.remove();
};
