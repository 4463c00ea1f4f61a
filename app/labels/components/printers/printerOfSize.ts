/*
 * Finds the status to show for a printer, either one that is given or the one that fits a label.
 * For a label, a size is settled first, then the Zebra printers with that size are tried, and
 * cloud printers come last. It only reads the state, and gives undefined when no printer has the
 * size.
 */
import type { State } from "../../../core/store/state";
import { getLabelSize } from "../../../peripherals/printers/labelSize";
import type { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { selectZebraPrinters } from "../../../peripherals/state/configuredPrinters";
import { selectCloudPrinters, selectUtilityLabelSize } from "../../../peripherals/state/printers";
import { choosePrinter } from "../../../printing/printers/usualPrinter";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import { type AnyPrinter, isCloudPrinter } from "../../printing/choosePrinters";

export const getPrinterStatus = (printer: AnyPrinter): PrinterStatus | null | undefined =>
  isCloudPrinter(printer) ? printer.lastKnownStatus : printer.printerStatus;

interface Template {
  readonly width?: number | null;
  readonly height?: number | null;
  readonly media?: { readonly id: string } | null;
}

/** The status of the printer that would print a label now. */
export const selectStatusForLabel =
  (template: Template | null | undefined) =>
  (state: State): PrinterStatus | null | undefined => {
    const { width, height, media } = template ?? {};
    // A width that is missing, null, zero or negative falls back to the utility label size from
    // the state, so a null template still gets a size to look for.
    const size = width && width > 0 ? getLabelSize(width, height) : (selectUtilityLabelSize(state) ?? "");
    const hasSize = ({ labelSize }: AnyPrinter) => labelSize === size;
    const printers = selectZebraPrinters(state).filter(hasSize);
    // One Zebra printer of this size is enough to leave the cloud printers out.
    if (printers.length === 0) return selectCloudPrinters(state).find(hasSize)?.lastKnownStatus;
    return choosePrinter(printers, size, selectDevicePreferences(state), media?.id)?.printerStatus;
  };
