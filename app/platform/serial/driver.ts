import type { Serial } from "./types";

/** Where a page finds serial devices. Each attachment has an id of its own, as on Android. */
export interface SerialDriver extends Serial {
  getAttached(): Promise<readonly AttachedPort[]>;
  start(onChange: (port: AttachedPort, isAttached: boolean) => void): void;
}

export interface AttachedPort {
  readonly id: string;
  readonly serial: string;
}
