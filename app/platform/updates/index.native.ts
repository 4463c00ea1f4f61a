import { applicationId } from "expo-application";
import { Linking } from "react-native";
import type { Updates } from "./types";

export type * from "./types";

export const updates: Updates = {
  // The system replaces the application by itself while it is closed.
  startWaiting: async () => {},
  async install() {
    const address = `market://details?id=${applicationId ?? ""}`;
    if (!(await Linking.canOpenURL(address))) return "unavailable";
    await Linking.openURL(address);
    return "done";
  },
};
