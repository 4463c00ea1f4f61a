export interface Links {
  /** Whether something on this device can open the address. */
  canOpen(url: string): Promise<boolean>;
  /** Opens an address (http, https, mailto, tel, sms) outside the application. Fails when nothing can open it. */
  open(url: string): Promise<void>;
  /** Hands a file over to where people keep their downloads. Null where they have no such place. */
  readonly saveFile: ((address: string, name: string) => void) | null;
  /** The system's page for date and time. Fails where only people can find it. */
  openDateTimeSettings(): Promise<void>;
  /** Opens the system's page for Bluetooth. Null where only people can find it. */
  readonly openBluetoothSettings: (() => Promise<void>) | null;
  /** Opens the application's page in the system's settings. Null where it has none. */
  readonly openAppSettings: (() => Promise<void>) | null;
  /** The address of something inside the application with which it was started, or null. To be asked once. */
  launchUrl(): Promise<string | null>;
  /** Addresses that are handed to the running application. Gives the function that ends it. */
  subscribe(listener: (url: string) => void): () => void;
}
