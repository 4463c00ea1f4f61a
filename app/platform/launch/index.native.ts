import { AppRegistry } from "react-native";
import { dropStrayTouches } from "./strayTouches";
import type { Launch } from "./types";

// A browser's build writes these into the modules that read them. Here they are set before those are loaded, as the
// application imports this module first.
Object.assign(globalThis, {
  __SERVER_URL__: process.env.EXPO_PUBLIC_SERVER_URL,
  __WEB_URL__: process.env.EXPO_PUBLIC_WEB_URL,
});

export const launch: Launch = (name, root) => {
  const application = dropStrayTouches(root);
  AppRegistry.registerComponent(name, () => application);
  // The name that generated projects ask for.
  AppRegistry.registerComponent("main", () => application);
};
