import { VolumeManager } from "react-native-volume-manager";
import type { Volume } from "./types";

export type * from "./types";

export const volume: Volume | null = {
  get: async () => (await VolumeManager.getVolume()).volume,
  set: (value) => VolumeManager.setVolume(value),
  subscribe(listener) {
    const subscription = VolumeManager.addVolumeListener((result) => listener(result.volume));
    return () => subscription.remove();
  },
};
