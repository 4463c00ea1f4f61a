import { createAction } from "@reduxjs/toolkit";
import type { PrinterDevice } from "../deviceManager/devices";
import type { PrinterFields } from "../printers/PrinterFields";

const forDevice = (id: string, printer: PrinterFields) => ({ payload: { id, printer } });

export const addPrinter = createAction("ADD_PRINTER", forDevice);
export const updatePrinter = createAction("UPDATE_PRINTER", forDevice);
export const removePrinter = createAction("REMOVE_PRINTER", (deviceId: string) => ({ payload: deviceId }));

/** Until this device can talk to printers, it knows none. */
export const selectPrinterDeviceByDatabaseId =
  (_databaseId: string) =>
  (_state: unknown): PrinterDevice | undefined =>
    undefined;
