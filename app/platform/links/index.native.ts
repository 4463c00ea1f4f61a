import { Linking, Platform } from "react-native";
import type { Links } from "./types";

export type * from "./types";

export const links: Links = {
  canOpen: (url) => Linking.canOpenURL(url),
  async open(url) {
    await Linking.openURL(url);
  },
  saveFile: null,
  openDateTimeSettings: () => Linking.sendIntent("android.settings.DATE_SETTINGS"),
  openBluetoothSettings:
    Platform.OS === "android" ? () => Linking.sendIntent("android.settings.BLUETOOTH_SETTINGS") : null,
  openAppSettings: () => Linking.openSettings(),
  launchUrl: async () => (await Linking.getInitialURL()) ?? null,
  subscribe(listener) {
    const subscription = Linking.addEventListener("url", ({ url }) => listener(url));
    return () => subscription.remove();
  },
};
