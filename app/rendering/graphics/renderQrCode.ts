import encodeQR from "qr";
import { WarningType } from "../document/issues";
import { keepBy } from "../document/keepBy";
import type { Outline } from "../document/outline";
import type { ItemRenderer } from "../document/results";
import { element, path } from "../document/xml";
import { placeOnDots, rectangle } from "./dots";
import { drawBadQrCode } from "./placeholders";

/** In squares. On black the code needs a white edge, which is the paper everywhere else. */
const EDGE_ON_BLACK = 2;

const MOST_CODES = 100;
const keepOutline = keepBy<Outline>(MOST_CODES);

/** The library draws a white edge of at least one square. */
const encode = (text: string): readonly (readonly boolean[])[] =>
  encodeQR(text, "raw", { ecc: "medium", border: 1 })
    .slice(1, -1)
    .map((row) => row.slice(1, -1));

/** One rectangle for neighbours in a row. */
const toOutline = (squares: readonly (readonly boolean[])[], size: number): Outline =>
  squares.flatMap((row, y) => {
    const text = row.map(Number).join("");
    return [...text.matchAll(/1+/g)].flatMap(({ index, 0: run }) =>
      rectangle(index * size, y * size, run.length * size, size),
    );
  });

export const renderQrCode: ItemRenderer = (properties) => {
  const { data, width, height, invertColors, location, rowTransforms } = properties;
  const text = typeof data.value === "string" || typeof data.value === "number" ? String(data.value) : "";
  if (text === "")
    return {
      item: drawBadQrCode(properties),
      warnings: [{ type: WarningType.MissingItemData, details: { location } }],
    };
  try {
    const squares = encode(text);
    const count = squares.length + (invertColors ? 2 * EDGE_ON_BLACK : 0);
    const room = Math.min(width, height);
    // Squares that end within a dot are hard to read; a code that is too large for whole ones has no choice.
    const size = Math.floor(room / count) || room / count;
    const codeSize = squares.length * size;
    const outline = keepOutline(`${size} ${text}`, () => toOutline(squares, size));
    const place = { x: (width - codeSize) / 2, y: (height - codeSize) / 2 };
    const code = placeOnDots(rowTransforms, place, [path(outline, { fill: "black" })]);
    const background = invertColors ? [element("rect", { width, height, fill: "white" })] : [];
    return { item: element("g", {}, [...background, code]) };
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error);
    return {
      item: drawBadQrCode(properties),
      warnings: [{ type: WarningType.QRCreationError, details: { location, message } }],
    };
  }
};
