import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import type { PrinterFields } from "../printers/PrinterFields";
import { LINE_BREAK } from "./constants";
import { calculateDefaultPadding, getLabelDimensionsFromPrinter } from "./measures";
import { FontOrientation, MediaType, Orientation } from "./values";
import { ZPLBuilder } from "./ZPLBuilder";

/** The printer's font that takes any size. */
const FONT = "0";
/** Dots. */
const LINE_HEIGHT = 30;
/** A letter is narrower than high. */
const LETTER_WIDTH = 0.4;

/** An estimate, since letters differ in width. */
const getNumTextLines = (text: string, widthPx: number, charWidth: number): number =>
  text
    .split(LINE_BREAK)
    .reduce((lines, { length }) => lines + 1 + Math.floor((length * charWidth * LETTER_WIDTH) / widthPx), 0);

/** The text in the middle of one label, for printers that have never printed before. */
export const testMessage = (text: string, printer: Pick<PrinterFields, "dpi" | "labelSize">): string => {
  const { widthPx, heightPx } = getLabelDimensionsFromPrinter(printer);
  const padding = calculateDefaultPadding(printer.dpi || DEFAULT_PRINT_DPI);
  const width = widthPx - 2 * padding;
  const lines = getNumTextLines(text, width, LINE_HEIGHT);
  const top = Math.max(Math.floor((heightPx - LINE_HEIGHT * lines) / 2), padding);
  const format = new ZPLBuilder()
    .formatStart()
    .unicode()
    .orientation(Orientation.Normal)
    .width(widthPx)
    .media(MediaType.AutoDetect)
    .shiftHorizontally(0)
    .shiftVertically(0)
    .labelOrigin(0, 0)
    .fieldOrigin(padding, top)
    .font(FONT, FontOrientation.Normal, LINE_HEIGHT, LINE_HEIGHT)
    .fieldBlock(width, Math.floor((heightPx - 2 * padding) / LINE_HEIGHT))
    .text(text)
    .fieldSeparator()
    .darkness(20)
    .quantity(1)
    .speed(14)
    .formatEnd();
  return `${format.build()}\n`;
};
