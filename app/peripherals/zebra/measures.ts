import { DEFAULT_PRINT_DPI, DEFAULT_PRINTER_PADDING_PCT } from "../../core/equipment";
import { parseLabelSize } from "../printers/labelSize";
import type { PrinterFields } from "../printers/PrinterFields";

// Converts inches to a printer's dots.

export const convertInchesToDots = (inches: number, dpi: number): number => Math.floor(inches * dpi);

/** The size of a printer's labels in dots. Continuous stock counts as square. */
export const getLabelDimensionsFromPrinter = ({
  dpi,
  labelSize,
}: Pick<PrinterFields, "dpi" | "labelSize">): { readonly widthPx: number; readonly heightPx: number } => {
  const { width, height = width } = parseLabelSize(labelSize) ?? { width: 1 };
  const resolution = dpi || DEFAULT_PRINT_DPI;
  return {
    widthPx: convertInchesToDots(width, resolution),
    heightPx: convertInchesToDots(height, resolution),
  };
};

export const calculateDefaultPadding = (dpi: number): number =>
  convertInchesToDots(DEFAULT_PRINTER_PADDING_PCT, dpi);
