import { enumOf } from "../../core/records/enumOf";

export const PrinterStatus = enumOf(
  "UNKNOWN",
  "READY",
  "PRINTER_PAUSED",
  "PRINTER_BUFFER_FULL",
  "PARTIAL_FORMAT",
  "PRINTER_LID_OPEN",
  "PAPER_OUT",
  "CONNECTION_ERROR",
  "UPDATING_FIRMWARE",
  "REBOOTING",
  "RIBBON_OUT",
  "OVER_TEMPERATURE",
  "UNDER_TEMPERATURE",
);
export type PrinterStatus = keyof typeof PrinterStatus;

/** In these a printer takes no labels, or nobody knows whether it would. */
export const PRINTER_NOT_READY_STATUS: readonly PrinterStatus[] = [
  PrinterStatus.REBOOTING,
  PrinterStatus.UPDATING_FIRMWARE,
  PrinterStatus.UNKNOWN,
  PrinterStatus.CONNECTION_ERROR,
];
