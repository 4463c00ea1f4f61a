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

const SILENT: readonly PrinterStatus[] = [PrinterStatus.CONNECTION_ERROR, PrinterStatus.UNKNOWN];

/** Whether a printer that takes no labels doesn't even answer. */
export const isSilent = ({
  printerStatus = PrinterStatus.UNKNOWN,
}: {
  readonly printerStatus?: PrinterStatus;
}): boolean => SILENT.includes(printerStatus);

/** Whether a printer was asked and hasn't answered. */
export const isOff = ({ printerStatus }: { readonly printerStatus?: PrinterStatus }): boolean =>
  printerStatus === PrinterStatus.CONNECTION_ERROR;
