import type { PrinterDevice } from "../peripherals/deviceManager/devices";

/** As people call it, or else as its maker does. */
export const nameOf = ({
  printerName,
  name,
  serial,
}: Pick<PrinterDevice, "printerName" | "name" | "serial">): string =>
  printerName || name || serial || "Zebra";
