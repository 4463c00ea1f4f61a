/*
 * Reduces the flags of a parsed host status to the one PrinterStatus that is shown and stored.
 */
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import type { PrinterState } from "../../peripherals/zebra/hostStatus";

/** The status for each flag. If several flags are set, the first one counts. */
const FLAGS: readonly (readonly [keyof PrinterState, PrinterStatus])[] = [
  ["lidOpen", PrinterStatus.PRINTER_LID_OPEN],
  ["paperOut", PrinterStatus.PAPER_OUT],
  ["ribbonOut", PrinterStatus.RIBBON_OUT],
  ["partialFormat", PrinterStatus.PARTIAL_FORMAT],
  ["paused", PrinterStatus.PRINTER_PAUSED],
  ["bufferFull", PrinterStatus.PRINTER_BUFFER_FULL],
  ["overTemperature", PrinterStatus.OVER_TEMPERATURE],
  ["underTemperature", PrinterStatus.UNDER_TEMPERATURE],
];

export const derivePrinterStatus = (state?: PrinterState | null): PrinterStatus => {
  if (!state) return PrinterStatus.UNKNOWN;
  // With lidOpen and paperOut both set, the result is PRINTER_LID_OPEN. A set flag also wins over
  // a missing canCommunicate below.
  const [, status] = FLAGS.find(([flag]) => state[flag]) ?? [];
  if (status) return status;
  if (!state.canCommunicate) return PrinterStatus.CONNECTION_ERROR;
  // An error that none of the flags in the table explains gives UNKNOWN, so that the printer
  // doesn't pass for READY.
  return state.hasError ? PrinterStatus.UNKNOWN : PrinterStatus.READY;
};
