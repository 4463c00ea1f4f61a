import { totalmem } from "node:os";
import { version } from "../../../package.json";
import type { Device, DeviceInfo } from "./types";

export type * from "./types";

const standard: DeviceInfo = {
  uniqueId: "node",
  name: "Unknown",
  platform: "web",
  manufacturer: "Node",
  brand: "Node",
  model: process.platform,
  deviceId: process.platform,
  systemName: "Node",
  systemVersion: process.versions.node,
  bundleId: "app.kevra.operations",
  buildNumber: version,
  version,
};
let info = standard;

export const device: Device = {
  get info() {
    return info;
  },
  userAgent: async () => `Node/${process.versions.node}`,
  resources: async () => ({
    maxMemory: totalmem(),
    usedMemory: process.memoryUsage().rss,
    totalMemory: totalmem(),
    freeStorage: null,
    totalStorage: null,
  }),
};

/** Makes this process another device. */
export const testDevice = {
  set(changes: Partial<DeviceInfo>): void {
    info = { ...standard, ...changes };
  },
};
