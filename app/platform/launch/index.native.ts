import { AppRegistry } from "react-native";
import { dropStrayTaps } from "./strayTaps.native";
import type { Launch } from "./types";

export const launch: Launch = (name, root) => {
  const application = dropStrayTaps(root);
  AppRegistry.registerComponent(name, () => application);
  // The name that generated projects ask for.
  AppRegistry.registerComponent("main", () => application);
};
