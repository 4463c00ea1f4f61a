/** Known to the system over classic Bluetooth. */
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
  // Each gives the function that ends it.
  onAdapterState(listener: (state: AdapterState) => void): () => void;
  /** The system's list, each time it changes. */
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
  /** Also ends what is on its way to the device: nothing of it is sent any more. */
  disconnect(deviceUuid: string): Promise<void>;
  /** People may have to confirm it. */
  pair(deviceUuid: string): Promise<void>;
}
