/** A classic Bluetooth device that the system knows. */
export interface BluetoothDevice {
  readonly deviceUuid: string;
  readonly name: string | null;
  readonly isPaired: boolean;
}

export type AdapterState = "ON" | "OFF" | "UNINITIALIZED" | "SCANNING";

/** Classic Bluetooth, for devices that talk over a serial line. */
export interface Bluetooth {
  /** False in browsers and on iPhones. */
  readonly isSupported: boolean;
  getAdapterState(): Promise<AdapterState>;
  getDevices(): Promise<readonly BluetoothDevice[]>;
  // Reports the adapter's state. This function and the next one give the function that ends it.
  onAdapterState(listener: (state: AdapterState) => void): () => void;
  /** Reports the system's list of devices each time it changes. */
  onDevices(listener: (devices: readonly BluetoothDevice[]) => void): () => void;
  /** Reports devices whose name fits, for so many milliseconds. */
  discover(
    milliseconds: number,
    namePattern: string,
    onFound: (device: BluetoothDevice) => void,
  ): Promise<void>;
  /** Sends the bytes and gives what comes back, which may be nothing. Connects first where it has to. */
  exchange(deviceUuid: string, protocol: string, bytes: Uint8Array): Promise<Uint8Array>;
  connect(deviceUuid: string): Promise<void>;
  /** Disconnects the device, and drops what is still being sent to it. */
  disconnect(deviceUuid: string): Promise<void>;
  /** Pairs the device with the system. People may have to confirm it. */
  pair(deviceUuid: string): Promise<void>;
}
