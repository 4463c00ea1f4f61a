import { WarningType } from "../document/issues";
import { keepBy } from "../document/keepBy";
import type { Outline } from "../document/outline";
import type { ItemProperties, ItemRenderer } from "../document/results";
import type { BarcodeParts } from "../document/template";
import { toTransformText, translate } from "../document/transforms";
import { element, path, textPath, type XmlElement } from "../document/xml";
import { getFont } from "../fonts/fontCache";
import { measureText, stringToPath } from "../fonts/stringToPath";
import { placeOnDots, rectangle } from "./dots";
import { type BarcodePart, encodeBarcode } from "./encodeBarcode";
import { drawBadBarcode } from "./placeholders";
import { joinEan13Digits, joinUpcDigits } from "./productCodes";

const DEFAULT_BAR_CODE_KEY = "bar";
const DEFAULT_BAR_CODE_FORMAT = "upc";
/** A code narrower than this cannot be read for sure. */
const RISKY_WIDTH = 0;
/** The height of the digits, as a share of that of the bars. */
const TEXT_HEIGHT_RATIO = 0.4;
/** The gap between bars and digits, as a share of the height of the digits. */
const DIGIT_GAP = 0.2;
/** Scanners want white on both sides, as wide as so many of the narrowest bars. */
const WHITE_EDGE = 10;
/** Inches. Scanners miss what is narrower. */
const NARROWEST_BAR = 0.0075;
/** Sums of fractions end a little below a whole number. */
const TOLERANCE = 1e-6;

const standardizeFormat = (format: string = DEFAULT_BAR_CODE_FORMAT): string =>
  format === DEFAULT_BAR_CODE_KEY ? DEFAULT_BAR_CODE_FORMAT : format.toLowerCase();

/** Empty where there is no code. */
function deriveBarcodeText(value: unknown, format: string): string {
  if (typeof value === "string" || typeof value === "number") return String(value);
  if (typeof value !== "object" || value === null) return "";
  const { manufacturerCode, productCode } = value as BarcodeParts;
  if (!manufacturerCode && !productCode) return "";
  if (format === "ean13") return joinEan13Digits(value as BarcodeParts);
  if (format === "upc") return joinUpcDigits(value as BarcodeParts);
  throw new Error(`The format "${format}" has no parts`);
}

/** Dots of a bar where the bars are too many for the width. */
export const getBarWidth = (format: string, width: number): number =>
  Math.round(width / 100) * (format === "itf14" ? 2 : 1);

interface Bars {
  readonly parts: readonly BarcodePart[];
  /** Dots. */
  readonly barWidth: number;
  /** Before and after the parts, in bars. */
  readonly edges: readonly [before: number, after: number];
}

const joinData = (parts: readonly BarcodePart[]): string => parts.map(({ data }) => data).join("");

/** Whole dots, as many as fit: a bar that ends within a dot cannot be told from its neighbours. */
function fitBars(text: string, format: string, width: number, dpi: number): Bars {
  const count = (bars: number) => Math.floor(width / bars + TOLERANCE);
  const parts = encodeBarcode(text, format);
  const data = joinData(parts);
  const before = Math.max(0, WHITE_EDGE - data.indexOf("1"));
  const after = Math.max(0, WHITE_EDGE - (data.length - 1 - data.lastIndexOf("1")));
  const barWidth = count(before + data.length + after);

  // A small code is drawn without white edges, since bars that are too narrow are worse for scanners.
  const flatParts = encodeBarcode(text, format, { flat: true });
  const widest = count(joinData(flatParts).length);
  return barWidth >= NARROWEST_BAR * dpi || (barWidth > 0 && barWidth === widest)
    ? { parts, barWidth, edges: [before, after] }
    : { parts: flatParts, barWidth: widest, edges: [0, 0] };
}

const MOST_CODES = 100;
const keepOutline = keepBy<Outline>(MOST_CODES);

/** Bars with their digits below, together as high as the item. */
function drawBars({ parts, barWidth, edges }: Bars, height: number): readonly XmlElement[] {
  let end = edges[0] * barWidth;
  const placed = parts.map((part) => {
    const x = end;
    end += part.data.length * barWidth;
    return { ...part, x, width: end - x };
  });

  const font = getFont("Mono");
  const texts = font ? placed.filter(({ text }) => text !== "") : [];
  const fontSize = Math.min(
    (height * TEXT_HEIGHT_RATIO) / (1 + TEXT_HEIGHT_RATIO),
    ...texts.map(({ text, width }) => (font ? width / measureText(text, font, 1).x : 0)),
  );
  const digitHeight = font && texts.length > 0 ? font.capHeight * fontSize : 0;
  const shortHeight = Math.floor(height - digitHeight * (1 + DIGIT_GAP));
  const longHeight = Math.floor(height - digitHeight / 2);

  const bars = keepOutline(JSON.stringify([placed, shortHeight, longHeight]), () =>
    placed.flatMap(({ data, x, isLong }) =>
      [...data.matchAll(/1+/g)].flatMap(({ index, 0: bar }) =>
        rectangle(x + index * barWidth, 0, bar.length * barWidth, isLong ? longHeight : shortHeight),
      ),
    ),
  );
  const digits = texts.flatMap(({ text, x, width }) => {
    if (!font) return [];
    const { path: lettering, size } = stringToPath(text, font, fontSize);
    const transform = toTransformText([translate(x + (width - size.x) / 2, height)]);
    return textPath(lettering, { fill: "black", transform });
  });
  return [path(bars, { fill: "black" }), ...digits];
}

function drawBarcode(bars: Bars, { width, height, invertColors, rowTransforms }: ItemProperties): XmlElement {
  const codeWidth = (bars.edges[0] + joinData(bars.parts).length + bars.edges[1]) * bars.barWidth;
  const wholeHeight = Math.floor(height + TOLERANCE);
  const drawing = drawBars(bars, wholeHeight);
  const background = invertColors ? [element("rect", { width, height, fill: "white" })] : [];
  const code =
    codeWidth > width + TOLERANCE
      ? element(
          "svg",
          { width, height, viewBox: `0 0 ${codeWidth} ${wholeHeight}`, preserveAspectRatio: "none" },
          drawing,
        )
      : placeOnDots(rowTransforms, { x: Math.floor((width - codeWidth) / 2 + TOLERANCE), y: 0 }, drawing);
  return element("g", { shapeRendering: "crispEdges" }, [...background, code]);
}

export const renderBarcode: ItemRenderer = (properties) => {
  const { data, width, location, dpi } = properties;
  const { value } = data;
  const format = standardizeFormat(data.format);
  let text: string | undefined;
  try {
    text = deriveBarcodeText(value, format);
    if (text === "")
      return {
        item: drawBadBarcode(properties),
        warnings: [{ type: WarningType.MissingItemData, details: { location } }],
      };
    const fitting = fitBars(text, format, width, dpi);
    const isTooSmall = width <= RISKY_WIDTH || fitting.barWidth === 0;
    const barWidth = fitting.barWidth || getBarWidth(format, width);
    const item = drawBarcode({ ...fitting, barWidth }, properties);
    const warnings = isTooSmall ? [{ type: WarningType.BarcodeMightBeTooSmall, details: { location } }] : [];
    return { item, warnings };
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error);
    const details = { format, location, message, value: text ?? value };
    return {
      item: drawBadBarcode(properties),
      warnings: [{ type: WarningType.BarcodeCreationError, details }],
    };
  }
};
