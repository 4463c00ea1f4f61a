/**
 * Devices behind a serial adapter, which send data all the time without being asked. The USB facility reports which
 * ones are plugged in.
 */
export interface Serial {
  /**
   * Calls the listener with each piece of the device's text as it arrives, which can end anywhere. Gives the function
   * that ends it. A device has one listener at a time.
   */
  stream(
    request: { readonly deviceId: string; readonly baudRate: number },
    onData: (piece: string) => void,
  ): () => void;
  /**
   * Only in browsers: opens the browser's dialog in which people choose a device that the page may use. It has to be
   * called within a tap. Gives whether a device was chosen; it then counts as plugged in.
   */
  readonly choose?: () => Promise<boolean>;
}
