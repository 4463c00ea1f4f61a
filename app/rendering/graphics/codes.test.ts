/*
 * Draws codes as dots and has them read back from the picture, so that bars, placement and colours
 * are tested together. A renderer's item goes through draw, which puts it into the row's
 * transforms and makes a PNG for readCodes. The other fields of the result, such as warnings, pass
 * through for the tests of bad input. The fallback for the bar width is checked by its numbers
 * alone.
 */
import { beforeAll, expect, test } from "vitest";
import { encodePng } from "../../core/png";
import { base64 } from "../../platform/base64";
import { shippedFiles } from "../../platform/shippedFiles";
import { readCodes } from "../../testing/readCodes.node";
import { WarningType } from "../document/issues";
import { LabelCache } from "../document/LabelCache";
import type { ItemProperties, ItemRenderer } from "../document/results";
import { rotate, toTransformText, type TransformOperation, translate } from "../document/transforms";
import { element } from "../document/xml";
import { loadFonts } from "../fonts/fontCache";
import { drawSvg } from "../raster/drawSvg";
import { getBarWidth, renderBarcode } from "./renderBarcode";
import { renderQrCode } from "./renderQrCode";

beforeAll(async () => {
  // Without this font drawBars leaves out the digits and makes the bars longer, so the scans would
  // test another drawing.
  await loadFonts({ Mono: () => shippedFiles.load("RobotoMono-Regular.ttf") });
});

/**
 * Dots. The flat form of a barcode has no white edges of its own, so this paper has to provide
 * them: 20 dots are 10 bars of 2 dots.
 */
const EDGE = 20;

/** Draws a code on a printer's label, with some paper around it. */
function draw(
  renderer: ItemRenderer,
  properties: Partial<ItemProperties>,
  transforms: readonly TransformOperation[] = [],
) {
  // The renderer gets the same transforms that the row is drawn with below. If they differed,
  // placeOnDots would round to the wrong dots.
  const place = [translate(EDGE, EDGE), ...transforms];
  const { width = 0, height = 0, invertColors = false } = properties;
  const { item, ...result } = renderer({
    data: {},
    width,
    height,
    hAlign: "Center",
    invertColors,
    location: { sectionId: "s", columnId: "c", rowId: "r", itemId: "i" },
    dpi: 203,
    rowTransforms: place,
    cache: new LabelCache(),
    deferTextRender: false,
    ...properties,
  });
  const row = element("g", { transform: toTransformText(place) }, [
    ...(invertColors ? [element("rect", { width, height, fill: "black" })] : []),
    ...(item ? [item] : []),
  ]);
  // A square of the longer side, so that a row turned by 90 degrees still fits.
  const size = Math.ceil(Math.max(width, height)) + 2 * EDGE;
  const dots = drawSvg(row, size, size, {
    pictures: new Map(),
    // No letters and no width: the digits of a barcode are outlines already and don't need this.
    outlineText: () => ({ lettering: { letters: [], fontSize: 0 }, width: 0 }),
  });
  return { ...result, png: `data:image/png;base64,${base64.encode(encodePng(dots))}` };
}

const INCH = 203;
/**
 * UPC codes are read as 13 digits with a 0 in front, and a missing check digit is added. Short
 * parts are filled with zeros: "2", "123" and "450" become 2 00123 00450, then the check digit 7.
 */
const BARCODES = [
  ["bar", "012345678905", "0012345678905"],
  ["UPC", "01234567890", "0012345678905"],
  ["ean13", "4006381333931", "4006381333931"],
  ["ean8", "96385074", "96385074"],
  ["itf14", "10012345678902", "10012345678902"],
  ["code128", "SOUP-12", "SOUP-12"],
  ["code39", "SOUP12", "SOUP12"],
  ["upc", { numberSystem: "2", manufacturerCode: "123", productCode: "450" }, "0200123004507"],
  ["ean13", { numberSystem: "40", manufacturerCode: "06381", productCode: "33393" }, "4006381333931"],
] as const;

test.each(BARCODES)("a scanner reads %s %j", async (format, value, text) => {
  // The sizes reach both forms of fitBars. A UPC code is 95 bars wide, or 115 with white edges. In
  // 203 dots that leaves 1 dot per bar, less than 0.0075 inches, so the flat form with 2 dots is
  // taken. In 406 dots the edges fit, with 3 dots per bar.
  for (const dpi of [203, 300])
    for (const inches of [1, 1.5, 2]) {
      const item = { data: { format, value }, width: inches * dpi, height: dpi / 2, dpi };
      expect(await readCodes(draw(renderBarcode, item).png), `${inches} inches at ${dpi} dpi`).toEqual([
        text,
      ]);
    }
});

test.each([
  ["between two dots", [translate(0.5, 0.3)], false],
  ["on its side", [translate(240.5, 7.5), rotate(90), translate(0.2, 0)], false],
  ["in a black row", [], true],
] as const)("a scanner reads codes %s", async (_, transforms, invertColors) => {
  const size = { width: 1.3 * INCH, height: INCH / 2, invertColors };
  const barcode = { data: { value: "012345678905" }, ...size };
  expect(await readCodes(draw(renderBarcode, barcode, transforms).png)).toEqual(["0012345678905"]);
  for (const value of ["7", "https://kevra.example/lots/2026-12-31?batch=4711", "Käse"])
    expect(await readCodes(draw(renderQrCode, { data: { value }, ...size }, transforms).png)).toEqual([
      value,
    ]);
});

test("what cannot be a code says so", () => {
  const size = { width: INCH, height: INCH / 2 };
  const warningsOf = (renderer: ItemRenderer, data: ItemProperties["data"], more = {}) =>
    draw(renderer, { data, ...size, ...more }).warnings;
  const failed = (message: string) => [
    { type: WarningType.BarcodeCreationError, details: expect.objectContaining({ message }) },
  ];
  expect(warningsOf(renderBarcode, { value: "123" })).toEqual(failed('"123" is not a valid input for UPC'));
  // encodeBarcode gives this message both when the library throws something other than a text and
  // when it returns no parts.
  expect(warningsOf(renderBarcode, { value: "1", format: "options" })).toEqual(
    failed('There is no barcode format "options"'),
  );
  // Together these are 12 digits, the length of a full UPC code, so the last 0 would pass for a
  // check digit. joinDigits refuses the part before that.
  const expensive = { numberSystem: "2", manufacturerCode: "12345", productCode: "100000" };
  expect(warningsOf(renderBarcode, { value: expensive })).toEqual(failed('"100000" has more than 5 digits'));
  // The object counts as empty too, since a number system alone, without manufacturer or product,
  // makes no code.
  for (const value of [undefined, null, "", { numberSystem: "2" }])
    expect(warningsOf(renderBarcode, { value })).toMatchObject([{ type: WarningType.MissingItemData }]);
  // 95 bars don't fit into 80 dots, so fitBars finds 0. getBarWidth then gives 1, and the code is
  // squeezed into the width and still drawn, with a warning.
  expect(warningsOf(renderBarcode, { value: "012345678905" }, { width: 80 })).toMatchObject([
    { type: WarningType.BarcodeMightBeTooSmall },
  ]);
  expect(warningsOf(renderQrCode, {})).toMatchObject([{ type: WarningType.MissingItemData }]);
  // More than the 2953 bytes that the largest QR code can hold.
  expect(warningsOf(renderQrCode, { value: "x".repeat(3000) })).toMatchObject([
    { type: WarningType.QRCreationError },
  ]);
});

// Hundreds of dots are rounded, with halves going up: 1.49 gives 1 and 1.5 gives 2. For itf14 the
// rounded number is doubled: 4.06 gives 4, then 8.
test.each([
  ["upc", 149, 1],
  ["upc", 150, 2],
  ["upc", 49, 0],
  ["itf14", 406, 8],
])("%s in %i dots begins with bars of %i", (format, width, barWidth) => {
  expect(getBarWidth(format, width)).toBe(barWidth);
});
