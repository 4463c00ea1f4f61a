import { DEFAULT_PRINT_DPI } from "../../core/equipment";

const POINTS_OF_AN_INCH = 72;

/** Points as dots of a printer with the usual resolution, in which templates say how large a text may be. */
export const scalePrinterFontSize = (points: number): number =>
  (points / POINTS_OF_AN_INCH) * DEFAULT_PRINT_DPI;
