import { applicationId } from "expo-application";
import { Linking, Platform } from "react-native";
import type { Updates } from "./types";

export type * from "./types";

const storePage = (id: string) =>
  Platform.OS === "android" ? `market://details?id=${id}` : `itms-apps://apps.apple.com/app/${id}?mt=8`;

export const updates: Updates = {
  subscribe: () => () => {},
  runningPatch: async () => null,
  // The system replaces the application by itself while it is closed.
  startWaiting: async () => {},
  check: async () => false,
  download: async () => {},
  async install() {
    try {
      await Linking.openURL(storePage(applicationId ?? ""));
      return "done";
    } catch {
      return "unavailable";
    }
  },
};
