import { getLabelSize } from "../../../peripherals/printers/labelSize";
import type { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import type { selectPrinterStatusMap } from "../../../peripherals/state/printersBySize";

export type PrinterStatusMap = ReturnType<typeof selectPrinterStatusMap>;
type AnyPrinter = PrinterStatusMap[string][number];

export const getPrinterStatus = (printer: AnyPrinter | undefined): PrinterStatus | null | undefined =>
  printer && ("typeIds" in printer ? printer.printerStatus : printer.lastKnownStatus);

interface Sized {
  readonly width?: number | null;
  readonly height?: number | null;
}

/** How the printer is that would most likely print a label. */
export const getStatusForLabel = (
  printers: PrinterStatusMap,
  template: Sized | null | undefined,
  utilityLabelSize: string | null | undefined,
): PrinterStatus | null | undefined => {
  const { width, height } = template ?? {};
  const size = width && width > 0 ? getLabelSize(width, height) : (utilityLabelSize ?? "");
  return getPrinterStatus(printers[size]?.[0]);
};
