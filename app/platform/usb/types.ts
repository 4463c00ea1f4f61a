/** Something plugged into the device. Keyboards and the like are left out. */
export interface UsbDescription {
  /** The platform's id of the device. */
  readonly id: string;
  readonly manufacturer: string | null;
  /**
   * The serial number. Some platforms give it only when the application may use the device. For a scale's adapter without
   * one, its vendor and product: "067b:2303".
   */
  readonly serial: string | null;
  readonly connected: boolean;
  /** Whether the application may use it. */
  readonly permission: boolean;
}

export interface UsbEvent {
  /** "DISCONNECTED" reports the end of a connection, whichever side has ended it. */
  readonly type: "DEVICE_ATTACHED" | "DEVICE_DETACHED" | "DISCONNECTED";
  readonly device: UsbDescription;
}

export type ConnectOutcome = "CONNECTED" | "PERMISSION_NOT_GRANTED" | "CONNECT_FAILED" | "DEVICE_NOT_FOUND";
export type SendOutcome = "SEND_COMPLETE" | "DEVICE_NOT_FOUND" | "DEVICE_NOT_CONNECTED" | "WRITE_FAILED";

export interface Usb {
  readonly isSupported: boolean;
  /** The devices that are plugged in. In a browser, only those that people have chosen before. */
  getAttachedDevices(): Promise<readonly UsbDescription[]>;
  /**
   * For the developer tools: everything that the platform knows about all plugged-in devices. Undefined if it can't
   * list them.
   */
  getPeripherals(): Promise<readonly object[] | undefined>;
  /**
   * Asks people for the permission to use the device, without a time limit. Gives the device as it is then, or nothing
   * if it was pulled out.
   */
  obtainPermission(deviceId: string): Promise<UsbDescription | undefined>;
  /** Connects the device. Can be called again for a connected one. */
  connect(deviceId: string): Promise<ConnectOutcome>;
  /** Ends the connection, and drops what is still being written. */
  disconnect(deviceId: string): Promise<void>;
  /** A device that has not taken the text after so many milliseconds has failed. */
  send(deviceId: string, text: string, milliseconds: number): Promise<SendOutcome>;
  /** The next piece of what the device says, as hexadecimal text. Nothing when it stays silent for so many milliseconds. */
  read(deviceId: string, milliseconds: number, length: number): Promise<string | undefined>;
  /** Gives the function that ends it. */
  subscribe(listener: (event: UsbEvent) => void): () => void;
  /**
   * Only in browsers: opens the browser's dialog in which people choose a device that the page may use. It has to be
   * called within a tap. Gives whether a device was chosen; it then counts as plugged in, unless the system refuses it to
   * browsers.
   */
  readonly choose?: () => Promise<boolean | "REFUSED">;
}
