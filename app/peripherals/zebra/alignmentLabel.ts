/*
 * Builds the commands for a test label that shows how far a printer's output is shifted or cut
 * off. The label's size in dots comes from the printer; origin, stock and print settings are
 * written first, then marks along the edges, a padded box and texts inside it. One ZPLBuilder is
 * passed through all steps and collects the commands in the order of the calls.
 */
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { LabelOrientation } from "../printers/PrinterFields";
import { type LabelPrinter, setOrigin, setStock } from "./labelFormat";
import { calculateDefaultPadding, getLabelDimensionsFromPrinter } from "./measures";
import { type MediaType, Orientation } from "./values";
import { ZPLBuilder } from "./ZPLBuilder";

/** Draws marks at each corner and in the middle of each side, so that people see how far the print is off. */
const drawEdgeMarks = (builder: ZPLBuilder, widthPx: number, heightPx: number): void => {
  // Dots count from 0, so on a label 400 dots wide the last column is 399.
  const [right, bottom] = [widthPx - 1, heightPx - 1];
  const [midX, midY] = [Math.floor(widthPx / 2), Math.floor(heightPx / 2)];
  // Straight lines run right or down from their start, so marks at the far edges begin 20 or 25
  // dots before them. Diagonals may be given from either end, since drawLine sorts the
  // coordinates.
  builder
    .drawVLine(0, 0, 20)
    .drawHLine(0, 0, 20)
    .drawLine(0, 0, 25, 25)
    .drawHLine(midX - 20, 0, 40)
    .drawVLine(midX, 0, 25)
    .drawHLine(right - 20, 0, 20)
    .drawVLine(right, 0, 20)
    .drawLine(right, 0, right - 25, 25)
    .drawVLine(right, midY - 20, 40)
    .drawHLine(right - 25, midY, 25)
    .drawVLine(right, bottom - 20, 20)
    .drawHLine(right - 20, bottom, 20)
    .drawLine(right, bottom, right - 25, bottom - 25)
    .drawHLine(midX - 20, bottom, 40)
    .drawVLine(midX, bottom - 25, 25)
    .drawHLine(0, bottom, 20)
    .drawVLine(0, bottom - 20, 20)
    .drawLine(0, bottom, 25, bottom - 25)
    .drawVLine(0, midY - 20, 40)
    .drawHLine(0, midY, 25);
};

/** Shows where a printer puts what it prints, and within which box a label's content lies. */
export const createCommandsForAlignmentImage = (printer: LabelPrinter, mediaType?: MediaType): string => {
  const { dpi, configuration = {} } = printer;
  const { widthPx, heightPx } = getLabelDimensionsFromPrinter(printer);
  // With ||, a resolution of 0 falls back to the default just as a missing one does.
  const padding = calculateDefaultPadding(dpi || DEFAULT_PRINT_DPI);
  // A missing orientation counts as normal, and any other value than Normal prints inverted.
  const isNormal = (configuration.labelOrientation ?? LabelOrientation.Normal) === LabelOrientation.Normal;
  const [midX, midY] = [Math.floor(widthPx / 2), Math.floor(heightPx / 2)];
  const builder = new ZPLBuilder()
    .formatStart()
    .orientation(isNormal ? Orientation.Normal : Orientation.Inverted);
  setOrigin(builder, printer);
  setStock(builder, printer, heightPx, { mediaType });
  // Only missing settings get the defaults: a darkness of 0 is kept.
  builder
    .darkness(configuration.darkness ?? 20)
    .speed(configuration.speed ?? 14)
    .width(widthPx);
  drawEdgeMarks(builder, widthPx, heightPx);
  // With 400 dots and a padding of 10 the box is 400 - 1 - 20 = 379 wide. The text block of 100 by
  // 60 starts 50 left of and 30 above the middle, which centres it.
  return builder
    .drawBox(padding, padding, widthPx - 1 - 2 * padding, heightPx - 1 - 2 * padding)
    .textAt("Top", midX - 25, padding + 5)
    .textAt(isNormal ? LabelOrientation.Normal : LabelOrientation.Inverted, midX + 5, padding + 5)
    .fieldOrigin(midX - 50, midY - 30)
    .textBlock(100, 60)
    .text("Label content will print inside this box. Ensure the entire box is visible")
    .fieldSeparator()
    .formatEnd()
    .build();
};
