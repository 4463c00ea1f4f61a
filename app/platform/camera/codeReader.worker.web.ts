import { type ReadResult, prepareZXingModule, readBarcodes } from "zxing-wasm/reader";
import reader from "zxing-wasm/reader/zxing_reader.wasm?url";
import type { CodeRequest } from "./codeReader.web";
import { BarcodeFormat, type ReadCode } from "./types";

const NAMES = {
  [BarcodeFormat.UPCE]: "UPCE",
  [BarcodeFormat.EAN8]: "EAN8",
  [BarcodeFormat.EAN13]: "EAN13",
  [BarcodeFormat.Code39]: "Code39",
  [BarcodeFormat.Code93]: "Code93",
  [BarcodeFormat.Code128]: "Code128",
  [BarcodeFormat.ITF14]: "ITF",
  [BarcodeFormat.QRCode]: "QRCode",
  [BarcodeFormat.DataMatrix]: "DataMatrix",
  [BarcodeFormat.Aztec]: "Aztec",
  [BarcodeFormat.PDF417]: "PDF417",
} as const satisfies Record<BarcodeFormat, string>;

// From our own files: without it the library asks a public server, and there may be no network.
prepareZXingModule({ overrides: { locateFile: () => reader } });

function pixelsOf(frame: ImageBitmap): ImageData {
  const { width, height } = frame;
  const context = new OffscreenCanvas(width, height).getContext("2d", { willReadFrequently: true });
  if (!context) throw new Error("The browser gives no canvas");
  context.drawImage(frame, 0, 0);
  frame.close();
  return context.getImageData(0, 0, width, height);
}

/** The library also tells variants apart, which belong to one of our formats all the same. */
const isOfFormat = ({ format, symbology }: ReadResult, wanted: BarcodeFormat): boolean =>
  NAMES[wanted] === format || NAMES[wanted] === symbology;

/** People aim at one of several codes on a shelf: the one in the middle is meant. */
const distanceFromMiddle = ({ position }: ReadResult, { width, height }: ImageData): number =>
  Math.hypot(
    (position.topLeft.x + position.bottomRight.x - width) / 2,
    (position.topLeft.y + position.bottomRight.y - height) / 2,
  );

const findCode = async ({ frame, formats }: CodeRequest): Promise<ReadCode | null> => {
  const pixels = pixelsOf(frame);
  const codes = await readBarcodes(pixels, {
    formats: formats.map((format) => NAMES[format]),
    // Gives the code's text as it is, without the brackets that some kinds of codes get for readers.
    textMode: "Plain",
  });
  const [nearest] = codes.toSorted((a, b) => distanceFromMiddle(a, pixels) - distanceFromMiddle(b, pixels));
  const type = nearest && formats.find((format) => isOfFormat(nearest, format));
  return type ? { data: nearest.text, type } : null;
};

addEventListener("message", ({ data }: MessageEvent<CodeRequest>) => {
  // Reports a rejection as an error of the worker. Otherwise the page would never know that no code can be read.
  findCode(data).then(postMessage, reportError);
});
