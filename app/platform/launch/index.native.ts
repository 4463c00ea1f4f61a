import { AppRegistry } from "react-native";
import { dropStrayTouches } from "./strayTouches";
import type { Launch } from "./types";

export const launch: Launch = (name, root) => {
  const application = dropStrayTouches(root);
  AppRegistry.registerComponent(name, () => application);
  // The name that generated projects ask for.
  AppRegistry.registerComponent("main", () => application);
};
