import { hasPlatformFeatureAsync } from "expo-device";
import { Platform } from "react-native";
import type { AvailableCameras, CameraPosition } from "./types";

export type * from "./types";

const FEATURES: readonly (readonly [CameraPosition, string])[] = [
  ["front", "android.hardware.camera.front"],
  ["rear", "android.hardware.camera"],
];

export const availableCameras: AvailableCameras = async () => {
  // All of Apple's phones and tablets have both.
  if (Platform.OS !== "android") return ["front", "rear"];
  const found = await Promise.all(
    FEATURES.map(async ([position, feature]) => ((await hasPlatformFeatureAsync(feature)) ? [position] : [])),
  );
  return found.flat();
};
