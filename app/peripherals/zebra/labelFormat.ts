import { DEFAULT_PRINT_DPI, DEFAULT_PRINT_SPEED, DEFAULT_PRINTER_PADDING_PCT } from "../../core/equipment";
import { logLabels } from "../../core/logging";
import type { PrinterDevice } from "../deviceManager/devices";
import { LabelOrientation } from "../printers/PrinterFields";
import { crc16ccitt } from "./crc16";
import { convertInchesToDots } from "./measures";
import { MediaType, PostPrintAction } from "./values";
import { ZPLBuilder } from "./ZPLBuilder";

// The commands that print one label, which comes as a picture.

/** Dots. Nobody has stock as narrow as this, so something is wrong with the label's size. */
const MIN_WIDTH = 50;

/** QLn printers are carried at the belt. They hold their labels in another place, and have a bar to tear them off. */
const QLN = { verticalOffset: 6, labelTop: -20, tearOff: 30 } as const;

const MEDIA_TYPES: Readonly<Record<string, MediaType>> = {
  CONTINUOUS: MediaType.Continuous,
  MARK: MediaType.MarkSensing,
  GAP: MediaType.WebSensing,
  NOTCH: MediaType.WebSensing,
};

/** From how labels are told apart on their roll. */
export const convertSeparationToMediaType = (separation?: string | null): MediaType =>
  MEDIA_TYPES[separation ?? ""] ?? MediaType.AutoDetect;

/** Moves what is printed to the right and up. */
export const setOrigin = (
  builder: ZPLBuilder,
  horizontalOffset: number,
  verticalOffset: number,
): ZPLBuilder =>
  builder.shiftHorizontally(-horizontalOffset).shiftVertically(-verticalOffset).labelOrigin(0, 0);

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

interface PrintOptions {
  readonly printSpeed?: number | null;
  readonly printDarkness?: number | null;
  readonly mediaType?: MediaType;
  /** What a cutter does after each label. */
  readonly cut?: PostPrintAction;
  /** Some printers find the length of their labels only when they are told. */
  readonly shouldAlwaysSendLength?: boolean;
}

/** Gives a closed format, to which more can be added. */
export const createZebraString = (
  { png, numberToPrint, printMargin, size }: LabelPicture,
  { model, dpi: ownDpi, configuration = {} }: Pick<PrinterDevice, "model" | "dpi" | "configuration">,
  {
    printSpeed,
    printDarkness,
    mediaType,
    cut = PostPrintAction.DelayedCutter,
    shouldAlwaysSendLength,
  }: PrintOptions = {},
): ZPLBuilder => {
  const isQln = model?.includes("QLn") ?? false;
  const { cutterInstalled: hasCutter = false } = configuration;
  const dpi = ownDpi || DEFAULT_PRINT_DPI;
  const horizontalOffset = configuration.labelHorizontalOffset ?? 0;
  const verticalOffset = configuration.labelVerticalOffset ?? (isQln ? QLN.verticalOffset : 0);
  const marginOf = (inches?: number | null) =>
    convertInchesToDots(inches || DEFAULT_PRINTER_PADDING_PCT, dpi);
  const width = convertInchesToDots(size.width, dpi);
  // The same as where a printer is asked for its measures: continuous stock counts as square.
  const length = convertInchesToDots(size.height ?? size.width, dpi);
  const image = extractBase64Image(png);
  if (width < MIN_WIDTH) logLabels("SUSPICIOUS_PRINT_WIDTH", { json: JSON.stringify({ dpi, ...size }) });

  const builder = new ZPLBuilder().formatStart();
  if (hasCutter) builder.postPrint(cut).media(MediaType.Continuous);
  else builder.media(mediaType ?? MediaType.AutoDetect);
  if (hasCutter || shouldAlwaysSendLength) builder.labelLength(length);
  builder.orientation((configuration.labelOrientation ?? LabelOrientation.Normal).charAt(0));
  if (isQln) builder.shiftVertically(QLN.labelTop).labelOrigin(horizontalOffset, verticalOffset);
  else setOrigin(builder, horizontalOffset, verticalOffset);
  builder
    .width(width)
    .sendImage(image, crc16ccitt(image))
    .fieldOrigin(marginOf(printMargin?.left), marginOf(printMargin?.top))
    .insertImage()
    .fieldSeparator()
    .darkness(printDarkness ?? 20)
    .quantity(numberToPrint, hasCutter ? 1 : 0)
    .speed(printSpeed ?? DEFAULT_PRINT_SPEED)
    .disableMediaCalibration();
  if (isQln) builder.postPrint(PostPrintAction.TearOff).adjustTearOffPosition(QLN.tearOff);
  return builder.formatEnd();
};
