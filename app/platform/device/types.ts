/** Facts about the device. Texts that a platform doesn't know are "unknown". */
export interface DeviceInfo {
  /** Stays the same for as long as the application is installed. */
  readonly uniqueId: string;
  /** The name that its owner gave it; "Unknown" where it cannot be read. */
  readonly name: string;
  readonly platform: "android" | "ios" | "web";
  readonly manufacturer: string;
  readonly brand: string;
  readonly model: string;
  /** The maker's code of the model. */
  readonly deviceId: string;
  readonly systemName: string;
  readonly systemVersion: string;
  readonly bundleId: string;
  readonly buildNumber: string;
  readonly version: string;
}

/** In bytes; null where the platform does not tell. */
interface DeviceResources {
  readonly maxMemory: number | null;
  readonly usedMemory: number | null;
  readonly totalMemory: number | null;
  readonly freeStorage: number | null;
  readonly totalStorage: number | null;
}

export interface Device {
  /** Known at once, without waiting. */
  readonly info: DeviceInfo;
  /** Fails where the platform has none. */
  userAgent(): Promise<string>;
  resources(): Promise<DeviceResources>;
}
