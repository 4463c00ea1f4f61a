import type { PrinterDevice } from "../peripherals/deviceManager/devices";

/** The name that people gave a printer, or else that of its maker. */
export const nameOf = ({
  printerName,
  name,
  serial,
}: Pick<PrinterDevice, "printerName" | "name" | "serial">): string =>
  printerName || name || serial || "Zebra";
