import type { State } from "../../../core/store/state";
import { getLabelSize } from "../../../peripherals/printers/labelSize";
import type { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { selectUtilityLabelSize } from "../../../peripherals/state/printers";
import { selectPrinterStatusMap } from "../../../peripherals/state/printersBySize";
import { type AnyPrinter, isCloudPrinter } from "../../printing/choosePrinters";

export const getPrinterStatus = (printer: AnyPrinter): PrinterStatus | null | undefined =>
  isCloudPrinter(printer) ? printer.lastKnownStatus : printer.printerStatus;

interface Sized {
  readonly width?: number | null;
  readonly height?: number | null;
}

/** How the printer is that would most likely print a label. */
export const selectStatusForLabel =
  (template: Sized | null | undefined) =>
  (state: State): PrinterStatus | null | undefined => {
    const { width, height } = template ?? {};
    const size = width && width > 0 ? getLabelSize(width, height) : (selectUtilityLabelSize(state) ?? "");
    const [printer] = selectPrinterStatusMap(state)[size] ?? [];
    return printer && getPrinterStatus(printer);
  };
