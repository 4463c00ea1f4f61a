import { createAction } from "@reduxjs/toolkit";

/** A printer as the device manager knows it. */
export interface PrinterDevice {
  readonly id: string;
  /** Its row in `Printer`. */
  readonly databaseId?: string;
  /** Somebody has set it up for printing. */
  readonly configuredPrinter?: boolean;
}

export interface PrinterChanges {
  readonly printerName?: string | null;
  readonly labelSize?: string | null;
  readonly configuration?: Readonly<Record<string, string | number | boolean | null>>;
}

const forDevice = (id: string, printer: PrinterChanges) => ({ payload: { id, printer } });

export const addPrinter = createAction("ADD_PRINTER", forDevice);
export const updatePrinter = createAction("UPDATE_PRINTER", forDevice);
export const removePrinter = createAction("REMOVE_PRINTER", (deviceId: string) => ({ payload: deviceId }));

/** Until this device can talk to printers, it knows none. */
export const selectPrinterDeviceByDatabaseId =
  (_databaseId: string) =>
  (_state: unknown): PrinterDevice | undefined =>
    undefined;
