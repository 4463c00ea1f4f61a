/** Devices behind a serial adapter: they talk all the time, and nobody asks them. The USB facility tells of them. */
export interface Serial {
  /**
   * Hears each piece of what the device says as it arrives, wherever it was cut. Gives the function that ends it. A device has
   * one listener at a time.
   */
  stream(
    request: { readonly deviceId: string; readonly baudRate: number },
    onData: (piece: string) => void,
  ): () => void;
  /**
   * Only in browsers, where people choose in the browser's own dialog what the page may use. It opens inside a tap alone.
   * Gives whether they have chosen a device; it then counts as plugged in.
   */
  readonly choose?: () => Promise<boolean>;
}
