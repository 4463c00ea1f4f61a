// Bluetooth LE, for printers, probes and gateways. Requests return nothing: their results come as events, on the
// channel of the device or on the global one.

/** The channel for events about the adapter and its permission. */
export const BLE_GLOBAL = "BLE_GLOBAL";
export const BLE_DEVICE_DISCOVER = "BLE_DEVICE_DISCOVER";
export const bleChannelOf = (deviceUuid: string): string => `BLE_${deviceUuid}`;

export type BleAdapterState =
  | "BLE_POWERED_ON"
  | "BLE_POWERED_OFF"
  | "BLE_RESETTING"
  | "BLE_UNAVAILABLE"
  | "BLE_UNKNOWN"
  | "BLE_UNSUPPORTED"
  /** People have to allow the application to know where the device is. */
  | "BLE_PERMISSION_DENIED"
  | "BLE_LOCATION_UNAVAILABLE";

export type BleEventType =
  | BleAdapterState
  | "BLE_DISCOVERY_STARTED"
  | "BLE_DISCOVERY_FINISHED"
  | "BLE_FOUND"
  | "BLE_CONNECTED"
  | "BLE_CONNECT_FAILED"
  | "BLE_DISCONNECTED"
  | "BLE_DEVICE_NOT_FOUND"
  | "BLE_DEVICE_NOT_CONNECTED"
  | "BLE_SERVICE_DISCOVERY_STARTED"
  | "BLE_SERVICE_DISCOVERY_FINISHED"
  | "BLE_SERVICE_DISCOVERY_FAILED"
  | "BLE_CHARACTERISTIC_DISCOVERY_STARTED"
  | "BLE_CHARACTERISTIC_DISCOVERY_FINISHED"
  | "BLE_CHARACTERISTIC_DISCOVERY_FAILED"
  | "BLE_SERVICE_NOT_FOUND"
  | "BLE_CHARACTERISTIC_NOT_FOUND"
  /** A value was read, or the device has sent it because of a subscription. */
  | "BLE_READ_CHARACTERISTIC"
  | "BLE_READ_CHARACTERISTIC_FAILED"
  | "BLE_WRITE_CHARACTERISTIC"
  | "BLE_WRITE_CHARACTERISTIC_FAILED"
  | "BLE_SET_CHARACTERISTIC_NOTIFY"
  | "BLE_SET_CHARACTERISTIC_NOTIFY_FAILED"
  | "BLE_SET_MTU"
  | "BLE_SET_MTU_FAILED"
  | "BLE_BOND_SUCCESS"
  | "BLE_BOND_FAILED"
  | "BLE_MISSING_PARAMETER";

/** Ids of services and characteristics are long and in lower case, values hexadecimal text, on every platform. */
export interface BlePayload {
  readonly deviceUuid?: string;
  readonly name?: string | null;
  readonly advertisement?: BleAdvertisement;
  readonly connected?: boolean;
  /** The `groupId` of the discovery that found the device. */
  readonly groupId?: string;
  readonly services?: readonly string[];
  readonly characteristics?: readonly string[];
  readonly serviceUuid?: string;
  readonly characteristicUuid?: string;
  readonly value?: string;
  readonly parameter?: string;
  /** The platform's reason for a failure. */
  readonly error?: string;
}

export interface BleAdvertisement {
  readonly serviceUUIDs: readonly string[];
  /** Hexadecimal text by the service's id. */
  readonly serviceData: Readonly<Record<string, string>>;
}

export interface BleEvent {
  readonly type: BleEventType;
  readonly payload: BlePayload;
}

interface OfDevice {
  readonly deviceUuid: string;
}
interface OfService extends OfDevice {
  /** The id in its short or long form. */
  readonly serviceUuid: string;
}
interface OfCharacteristic extends OfService {
  readonly characteristicUuid: string;
}

export interface BleDiscovery {
  /** Milliseconds. */
  readonly timeout: number;
  /** Only devices that advertise one of these services. */
  readonly advertisementUuids?: readonly string[];
  /** Only devices whose name fits. */
  readonly deviceNameRegex?: string;
  readonly groupId?: string;
}

export interface BluetoothLowEnergy {
  /** Gives the function that ends it. */
  subscribe(channel: string, listener: (event: BleEvent) => void): () => void;
  /** Reports the adapter's state, and each change from then on. */
  init(): void;
  /** Reports all devices that were found before, since connected ones no longer advertise. */
  getDiscoveredDevices(): void;
  /** Begins a search. It replaces one that is still running. */
  discoverDevices(discovery: BleDiscovery): void;
  cancelDiscovery(): void;
  /** The time is in milliseconds. */
  connectToDevice(request: OfDevice & { readonly timeout: number }): void;
  disconnectFromDevice(request: OfDevice): void;
  discoverServices(request: OfDevice): void;
  discoverCharacteristics(request: OfService): void;
  readCharacteristic(request: OfCharacteristic): void;
  /** A value of any length. With the format "hex" it is hexadecimal text, else the text itself is written. */
  writeCharacteristic(
    request: OfCharacteristic & {
      readonly value: string;
      readonly format?: string;
      /** Whether the device confirms the write; by default it does. */
      readonly behavior?: string;
      /**
       * For devices that take each write for a value of its own: it goes in one, in several packets if it has to. The device
       * has to confirm it, and 512 bytes are the most.
       */
      readonly isWhole?: boolean;
    },
  ): void;
  /** 1 subscribes to new values of the device, 0 ends that. */
  setCharacteristicNotification(
    request: OfCharacteristic & { readonly enable: 0 | 1; readonly behavior?: string },
  ): void;
  setMtu(request: OfDevice & { readonly size: number }): void;
  /** Pairs the device with the system, so that both know each other from then on. */
  bondDevice(request: OfDevice): void;
  /**
   * Only in browsers: opens the browser's dialog in which people choose a device that the page may use. It has to be
   * called within a tap. Gives whether a device was chosen; searches find it from then on.
   */
  readonly choose?: (kind: BluetoothKind) => Promise<boolean>;
}

export type BluetoothKind = "printer" | "probe" | "gateway";
