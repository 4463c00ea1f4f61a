/** Something plugged into the device. Keyboards and the like are left out. */
export interface UsbDescription {
  /** By which the platform knows it. */
  readonly id: string;
  readonly manufacturer: string | null;
  /** Some platforms tell it only once the application may use the device. */
  readonly serial: string | null;
  readonly connected: boolean;
  /** Whether the application may use it. */
  readonly permission: boolean;
}

export interface UsbEvent {
  /** The last one says that a connection has ended, whoever has ended it. */
  readonly type: "DEVICE_ATTACHED" | "DEVICE_DETACHED" | "DISCONNECTED";
  readonly device: UsbDescription;
}

export type ConnectOutcome = "CONNECTED" | "PERMISSION_NOT_GRANTED" | "CONNECT_FAILED" | "DEVICE_NOT_FOUND";
export type SendOutcome = "SEND_COMPLETE" | "DEVICE_NOT_FOUND" | "DEVICE_NOT_CONNECTED" | "WRITE_FAILED";

export interface Usb {
  readonly isSupported: boolean;
  /** In a browser those that people have chosen before. */
  getAttachedDevices(): Promise<readonly UsbDescription[]>;
  /** For developers: all that the platform tells of what is plugged in, also of what is of no use here. Nothing if it can't. */
  getPeripherals(): Promise<readonly object[] | undefined>;
  /** Asks people, who may take their time. Gives the device as it is then, or nothing when it has gone. */
  obtainPermission(deviceId: string): Promise<UsbDescription | undefined>;
  /** Also for one that is connected already. */
  connect(deviceId: string): Promise<ConnectOutcome>;
  /** What is still being written is dropped. */
  disconnect(deviceId: string): Promise<void>;
  /** A device that has not taken the text after so many milliseconds has failed. */
  send(deviceId: string, text: string, milliseconds: number): Promise<SendOutcome>;
  /** The next piece of what the device says, as hexadecimal text. Nothing when it stays silent for so many milliseconds. */
  read(deviceId: string, milliseconds: number, length: number): Promise<string | undefined>;
  /** Gives the function that ends it. */
  subscribe(listener: (event: UsbEvent) => void): () => void;
  /**
   * Only in browsers, where people choose in the browser's own dialog what the page may use. It opens inside a tap alone.
   * Gives whether they have chosen a device; it then counts as plugged in.
   */
  readonly choose?: () => Promise<boolean>;
}
