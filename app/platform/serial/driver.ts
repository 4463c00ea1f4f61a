import type { Serial } from "./types";

/**
 * A source of serial devices for a page: the browser, or the local server. A device gets a new id each time it is
 * plugged in, as on Android.
 */
export interface SerialDriver extends Serial {
  getAttached(): Promise<readonly AttachedPort[]>;
  start(onChange: (port: AttachedPort, isAttached: boolean) => void): void;
}

export interface AttachedPort {
  readonly id: string;
  readonly serial: string;
}
