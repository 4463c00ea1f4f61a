import type { Place } from "./driver";
import type { BleAdvertisement } from "./types";

// The messages between a page and the local server about virtual devices.

export interface VirtualDevice {
  readonly deviceUuid: string;
  readonly name: string;
  readonly advertisement: BleAdvertisement;
  /** Connected with this page or another. */
  readonly isConnected: boolean;
}

/** A request of the page. It gets one answer, with the same number. */
export type VirtualRequest =
  | { readonly id: number; readonly ask: "connect"; readonly deviceUuid: string }
  | { readonly id: number; readonly ask: "disconnect"; readonly deviceUuid: string }
  | (Place & { readonly id: number; readonly ask: "read" })
  /** Every connected page gets the device's values anyway. This tells the device that one begins to listen. */
  | (Place & { readonly id: number; readonly ask: "subscribe" })
  | (Place & { readonly id: number; readonly ask: "write"; readonly value: string });

/** Characteristics by service. */
export type VirtualServices = Readonly<Record<string, readonly string[]>>;

/** Values are hexadecimal text. */
export type VirtualMessage =
  | { readonly type: "near"; readonly devices: readonly VirtualDevice[] }
  | (Place & { readonly type: "value"; readonly value: string })
  | { readonly type: "ended"; readonly deviceUuid: string }
  | {
      readonly type: "answer";
      readonly id: number;
      readonly services?: VirtualServices;
      readonly value?: string;
      readonly error?: string;
    };
