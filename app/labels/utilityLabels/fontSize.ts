import { DEFAULT_PRINT_DPI } from "../../core/equipment";

const POINTS_OF_AN_INCH = 72;

/** Converts points to dots at the usual resolution, in which templates have the size of a text. */
export const scalePrinterFontSize = (points: number): number =>
  (points / POINTS_OF_AN_INCH) * DEFAULT_PRINT_DPI;
