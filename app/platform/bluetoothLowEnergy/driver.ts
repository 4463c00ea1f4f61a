import type { BleAdapterState, BleAdvertisement, BluetoothKind } from "./types";

export interface FoundDevice {
  readonly deviceUuid: string;
  readonly name: string | null;
  readonly advertisement: BleAdvertisement;
  readonly connected: boolean;
}

/** Where a value lies: one characteristic of a service. */
export interface Place {
  readonly deviceUuid: string;
  readonly serviceUuid: string;
  readonly characteristicUuid: string;
}

export interface DriverEvents {
  readonly onAdapterState: (state: BleAdapterState) => void;
  /** Called for values that a device sends by itself. */
  readonly onValue: (place: Place, bytes: Uint8Array) => void;
  /** Also reports connections that were ended on request. */
  readonly onDisconnected: (deviceUuid: string, reason?: string) => void;
}

/** Thrown when the platform knows no device with this id. */
export class UnknownDevice extends Error {
  override readonly name = "UnknownDevice";
}

/** Filters found devices by service, for platforms that cannot. An empty list lets all devices through. */
export const onlyWith =
  (services: readonly string[], onFound: (device: FoundDevice) => void) =>
  (device: FoundDevice): void => {
    const { serviceUUIDs } = device.advertisement;
    if (services.length === 0 || services.some((service) => serviceUUIDs.includes(service))) onFound(device);
  };

/**
 * What each platform has to implement. All ids are in their long form and in lower case. Each step fails with the
 * platform's own error.
 */
export interface BleDriver {
  /** Called once, before all else. */
  start(events: DriverEvents): void;
  getAdapterState(): Promise<BleAdapterState>;
  /** Only on platforms whose searches find nothing while the system's location setting is off. */
  readonly isLocationOff?: () => Promise<boolean>;
  getKnownDevices(): Promise<readonly FoundDevice[]>;
  /** Reports devices until it is told to end. */
  scan(services: readonly string[], onFound: (device: FoundDevice) => void): Promise<() => void>;
  connect(deviceUuid: string): Promise<void>;
  disconnect(deviceUuid: string): Promise<void>;
  getServices(deviceUuid: string): Promise<readonly string[]>;
  getCharacteristics(deviceUuid: string, serviceUuid: string): Promise<readonly string[]>;
  /** Reads a value. Gives nothing on platforms that report it through `onValue`. */
  read(place: Place): Promise<Uint8Array | undefined>;
  /** Bytes that go into one packet of a new connection. */
  readonly packetSize: number;
  /** Writes all bytes at once. Where the device confirms them, they may be more than fit into one packet. */
  write(place: Place, bytes: Uint8Array, isConfirmed: boolean): Promise<void>;
  notify(place: Place, isOn: boolean): Promise<void>;
  /** Asks for larger packets. Gives how many bytes fit into one from then on. */
  setMtu(deviceUuid: string, size: number): Promise<number>;
  /** Only on platforms that do not bond by themselves. */
  readonly bond?: (deviceUuid: string) => Promise<void>;
  readonly choose?: (kind: BluetoothKind) => Promise<boolean>;
}
