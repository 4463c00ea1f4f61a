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
