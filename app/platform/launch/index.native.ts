import { AppRegistry } from "react-native";
import type { Launch } from "./types";

export const launch: Launch = (name, root) => {
  AppRegistry.registerComponent(name, () => root);
  // The name that generated projects ask for.
  AppRegistry.registerComponent("main", () => root);
};
