import { DEFAULT_PRINT_DPI, DEFAULT_PRINT_SPEED, DEFAULT_PRINTER_PADDING_PCT } from "../../core/equipment";
import { logLabels } from "../../core/logging";
import type { PrinterDevice } from "../deviceManager/devices";
import { labelSizeOf, parseLabelSize } from "../printers/labelSize";
import { LabelOrientation } from "../printers/PrinterFields";
import { crc16ccitt } from "./crc16";
import { convertInchesToDots } from "./measures";
import { MediaType, PostPrintAction } from "./values";
import { ZPLBuilder } from "./ZPLBuilder";

// Writes the commands that print one label, given as a picture. A printer keeps most settings of a label for later
// ones, also those of other devices. So each label sets everything that it needs.

/** Dots. Nobody has stock as narrow as this, so something is wrong with the label's size. */
const MIN_WIDTH = 50;

/** QLn printers are carried at the belt. They hold their labels in another place, and have a bar to tear them off. */
const QLN = { verticalOffset: 6, labelTop: -20, tearOff: 30 } as const;
const isQln = (model?: string | null): boolean => model?.includes("QLn") ?? false;

const MEDIA_TYPES: Readonly<Record<string, MediaType>> = {
  CONTINUOUS: MediaType.Continuous,
  MARK: MediaType.MarkSensing,
  GAP: MediaType.WebSensing,
  NOTCH: MediaType.WebSensing,
};

/** `separation` says how labels are told apart on their roll. */
export const convertSeparationToMediaType = (separation?: string | null): MediaType =>
  MEDIA_TYPES[separation ?? ""] ?? MediaType.AutoDetect;

export type LabelPrinter = Pick<PrinterDevice, "model" | "dpi" | "configuration" | "labelSize">;

/** Moves what is printed to the right and up, on a QLn to the right and down. */
export const setOrigin = (builder: ZPLBuilder, { model, configuration = {} }: LabelPrinter): ZPLBuilder => {
  const { labelHorizontalOffset, labelVerticalOffset } = configuration;
  const right = labelHorizontalOffset ?? 0;
  if (!isQln(model))
    return builder
      .shiftHorizontally(-right)
      .shiftVertically(-(labelVerticalOffset ?? 0))
      .labelOrigin(0, 0);
  const down = labelVerticalOffset ?? QLN.verticalOffset;
  // The origin can't be negative, so negative offsets are made by shifting.
  return builder
    .shiftVertically(QLN.labelTop + Math.min(down, 0))
    .labelOrigin(Math.max(right, 0), Math.max(down, 0))
    .shiftHorizontally(-Math.min(right, 0));
};

interface Stock {
  readonly mediaType?: MediaType;
  /** Some printers find the length of their labels only when they are told. */
  readonly shouldAlwaysSendLength?: boolean;
}

/** Says how the printer finds its labels, which are `length` dots long. Gives whether it cuts them. */
export const setStock = (
  builder: ZPLBuilder,
  printer: LabelPrinter,
  length: number,
  { mediaType = MediaType.AutoDetect, shouldAlwaysSendLength }: Stock,
): boolean => {
  const hasCutter = printer.configuration?.cutterInstalled ?? false;
  // Labels with a length of their own are cut already, and have gaps between them. So only others count as a roll.
  const isRoll = hasCutter && parseLabelSize(labelSizeOf(printer))?.height === undefined;
  const media = isRoll ? MediaType.Continuous : mediaType;
  const isContinuous = media === MediaType.Continuous;
  const isCut = hasCutter && isContinuous;
  if (hasCutter) builder.postPrint(isCut ? PostPrintAction.Cut : PostPrintAction.TearOff);
  builder.media(media);
  if (isContinuous || shouldAlwaysSendLength) builder.labelLength(length);
  return isCut;
};

/** Without the beginning of a data address, if there is one. */
const extractBase64Image = (png: string): string => png.slice(png.indexOf(",") + 1);

interface LabelPicture {
  /** Base64, also as a data address. */
  readonly png: string;
  /** Not for collated copies, which come one by one. */
  readonly numberToPrint?: number;
  /** Inches. */
  readonly printMargin?: { readonly top?: number | null; readonly left?: number | null } | null;
  /** Inches. */
  readonly size: { readonly width: number; readonly height?: number | null };
}

interface PrintOptions extends Stock {
  /** The id of this device. With one name for all, two that print at once would take each other's pictures. */
  readonly deviceId?: string | null;
  readonly printSpeed?: number | null;
  readonly printDarkness?: number | null;
}

/** Gives a complete format, to which further ones can be appended. */
export const createZebraString = (
  { png, numberToPrint, printMargin, size }: LabelPicture,
  printer: LabelPrinter,
  { deviceId, printSpeed, printDarkness, ...stock }: PrintOptions = {},
): ZPLBuilder => {
  const { model, configuration = {} } = printer;
  const dpi = printer.dpi || DEFAULT_PRINT_DPI;
  const marginOf = (inches?: number | null) =>
    convertInchesToDots(inches || DEFAULT_PRINTER_PADDING_PCT, dpi);
  const width = convertInchesToDots(size.width, dpi);
  // Continuous stock counts as square, as where a printer is asked for its measures.
  const length = convertInchesToDots(size.height ?? size.width, dpi);
  const image = extractBase64Image(png);
  if (width < MIN_WIDTH) logLabels("SUSPICIOUS_PRINT_WIDTH", { json: JSON.stringify({ dpi, ...size }) });

  const builder = new ZPLBuilder().formatStart();
  const isCut = setStock(builder, printer, length, stock);
  builder.orientation((configuration.labelOrientation ?? LabelOrientation.Normal).charAt(0));
  setOrigin(builder, printer)
    .width(width)
    .sendImage(image, crc16ccitt(image), deviceId?.slice(0, 8))
    .fieldOrigin(marginOf(printMargin?.left), marginOf(printMargin?.top))
    .insertImage()
    .fieldSeparator()
    .darkness(printDarkness ?? 20)
    .quantity(numberToPrint, isCut ? 1 : 0, isCut)
    .speed(printSpeed ?? DEFAULT_PRINT_SPEED)
    .disableMediaCalibration();
  if (isQln(model)) builder.postPrint(PostPrintAction.TearOff).adjustTearOffPosition(QLN.tearOff);
  return builder.formatEnd();
};
