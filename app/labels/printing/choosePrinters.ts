import { UTILITY_LABEL_IDS } from "../../core/equipment";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../peripherals/printers/CloudPrinter";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { nameOfPaper } from "../../printing/queue/getPrintObject";
import { PRODUCTS_GRID_LABEL } from "../../printing/queue/printRecords";
import type { PrintJobEntry } from "./printJob";
import { type Label, needsInput } from "./PrintRequest";

// Rules on which printer gets which label.

export type AnyPrinter = PrinterDevice | CloudPrinter;

export const isCloudPrinter = (printer: AnyPrinter): printer is CloudPrinter => "lastKnownStatus" in printer;

/** A paused printer goes on with the next label, and one with a full memory takes it a little later. */
const TAKES_LABELS: readonly PrinterStatus[] = [
  PrinterStatus.READY,
  PrinterStatus.PRINTER_PAUSED,
  PrinterStatus.PRINTER_BUFFER_FULL,
];

/** Whether a printer takes labels. A connected one that was never asked, as right after the start, is trusted to. */
export const checkIsPrinterReadyToPrint = ({
  printerStatus = PrinterStatus.UNKNOWN,
  connected,
}: Pick<PrinterDevice, "printerStatus" | "connected">): boolean =>
  TAKES_LABELS.includes(printerStatus) || (printerStatus === PrinterStatus.UNKNOWN && connected.length > 0);

const sizeOf = ({ template }: Label): string => getLabelSize(template.width, template.height);

/** Whether other devices don't know this label, or how large it is here. */
export const isOnlyHere = ({ id }: Pick<Label, "id">): boolean =>
  UTILITY_LABEL_IDS.includes(id) || id === PRODUCTS_GRID_LABEL;

interface Printers {
  readonly printers: readonly PrinterDevice[];
  readonly cloudPrinters: readonly CloudPrinter[];
  /** The printer that somebody has chosen, which counts before all rules. */
  readonly selectedPrinter?: AnyPrinter;
}

/** Separates labels for this device's printers from those that another device prints. */
export function splitLabels(
  labels: readonly Label[],
  { printers, cloudPrinters, selectedPrinter }: Printers,
): { readonly local: readonly Label[]; readonly cloud: readonly Label[] } {
  const goesToCloud = (label: Label): boolean => {
    if (isOnlyHere(label)) return false;
    const size = sizeOf(label);
    if (selectedPrinter?.labelSize === size) return isCloudPrinter(selectedPrinter);
    const isServedBy = (list: readonly Pick<AnyPrinter, "labelSize">[]) =>
      list.some(({ labelSize }) => labelSize === size);
    // Another device gets only the label's id, without anything that was entered for it.
    return !needsInput(label) && !isServedBy(printers) && isServedBy(cloudPrinters);
  };
  return {
    local: labels.filter((label) => !goesToCloud(label)),
    cloud: labels.filter(goesToCloud),
  };
}

export type Paper = Pick<PrintJobEntry, "labelSize" | "mediaProfile">;

/** The different papers that labels ask for, each with the printers of its size. */
export const findPapers = (
  labels: readonly Paper[],
  printers: readonly PrinterDevice[],
): readonly (Paper & { readonly printers: readonly PrinterDevice[] })[] =>
  [...new Map(labels.map((paper) => [nameOfPaper(paper), paper])).values()].map((paper) => ({
    ...paper,
    printers: printers.filter(({ labelSize }) => labelSize === paper.labelSize),
  }));
