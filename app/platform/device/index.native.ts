import * as application from "expo-application";
import * as hardware from "expo-device";
import { Paths } from "expo-file-system";
import { AFTER_FIRST_UNLOCK, getItem, setItem } from "expo-secure-store";
import { Platform } from "react-native";
import { version } from "../../../package.json";
import { hex } from "../hex";
import { random } from "../random";
import type { Device, DeviceInfo } from "./types";

export type * from "./types";

const KEY = "device-id";

function readUniqueId(): string {
  const known = getItem(KEY);
  // Android can read the store at any time, and writing is slow there.
  if (known && Platform.OS === "android") return known;
  const id = known ?? hex(random.bytes(16));
  // The application also sends what waits while the device lies locked in a pocket. Written again, an id of the first
  // version can be read then too.
  setItem(KEY, id, { keychainAccessible: AFTER_FIRST_UNLOCK });
  return id;
}

const UNKNOWN = "unknown";

function readInfo(): DeviceInfo {
  const model = hardware.modelName ?? UNKNOWN;
  return {
    uniqueId: readUniqueId(),
    name: hardware.deviceName ?? "Unknown",
    platform: Platform.OS === "android" ? "android" : "ios",
    manufacturer: hardware.manufacturer ?? UNKNOWN,
    brand: hardware.brand ?? UNKNOWN,
    model,
    deviceId: hardware.modelId ?? model,
    systemName: hardware.osName ?? UNKNOWN,
    systemVersion: hardware.osVersion ?? UNKNOWN,
    bundleId: application.applicationId ?? UNKNOWN,
    buildNumber: application.nativeBuildVersion ?? version,
    version: application.nativeApplicationVersion ?? version,
  };
}

let info: DeviceInfo | undefined;

export const device: Device = {
  get info() {
    return (info ??= readInfo());
  },
  userAgent: () => Promise.reject(new Error("This platform has no user agent")),
  resources: async () => ({
    maxMemory: Platform.OS === "android" ? await hardware.getMaxMemoryAsync() : null,
    usedMemory: null,
    totalMemory: hardware.totalMemory,
    freeStorage: Paths.availableDiskSpace,
    totalStorage: Paths.totalDiskSpace,
  }),
};
