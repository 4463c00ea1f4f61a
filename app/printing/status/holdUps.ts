import type { PrinterStatus } from "../../peripherals/printers/PrinterStatus";

/** States in which a printer keeps its labels until somebody helps. */
const HOLD_UPS = ["PAPER_OUT", "PRINTER_PAUSED", "PRINTER_LID_OPEN"] as const;

export const getHoldUp = (status: PrinterStatus | undefined): (typeof HOLD_UPS)[number] | undefined =>
  HOLD_UPS.find((known) => known === status);
