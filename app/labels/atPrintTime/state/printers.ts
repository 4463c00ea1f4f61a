import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../../peripherals/printers/CloudPrinter";
import { getLabelSize } from "../../../peripherals/printers/labelSize";
import { choosePrinter } from "../../../printing/printers/usualPrinter";
import type { Preferences } from "../../../state/settings/preferences";
import { type AnyPrinter, isCloudPrinter, isOnlyHere } from "../../printing/choosePrinters";
import type { FlowLabel } from "./inputs";

export const getAllLabelSizes = (labels: readonly FlowLabel[]): readonly string[] => [
  ...new Set(labels.map(({ template: { width, height } }) => getLabelSize(width, height))),
];

interface Printers {
  readonly printers: readonly PrinterDevice[];
  readonly cloudPrinters: readonly CloudPrinter[];
}

/**
 * The printers for labels of this size. Another device gets only the label's id, so its printers can't serve labels
 * that ask for something.
 */
export const getPrintersForCurrentLabelSize = (
  { printers, cloudPrinters }: Printers,
  labels: readonly FlowLabel[],
  labelSize: string,
  asksForNothing: boolean,
): readonly AnyPrinter[] => {
  const isKnownElsewhere = asksForNothing && !labels.some(isOnlyHere);
  return [...printers, ...(isKnownElsewhere ? cloudPrinters : [])].filter(
    (printer) => printer.labelSize === labelSize,
  );
};

/** The printer on which a label comes out that asks for nothing, or else the first. */
export function getPreferredPrinter(
  printers: readonly AnyPrinter[],
  { template }: FlowLabel,
  labelSize: string,
  preferences: Preferences,
): AnyPrinter | undefined {
  const local = printers.flatMap((printer) => (isCloudPrinter(printer) ? [] : [printer]));
  return choosePrinter(local, labelSize, preferences, template.media?.id) ?? printers[0];
}
