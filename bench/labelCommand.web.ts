/*
 * Measures the command that prints a label, once by its length beside plain hex and once by the
 * time for 40 labels beside plain compression. `drawLabel` paints a label on a canvas and packs it
 * into one bit for each dot, and both ways start from these same dots. Each `run` leaves its
 * output in a variable that `amount` and `result` read, so it has to come first. The results are
 * turned back into dots, which shows that both ways carry the same picture.
 */
import { deflateSync, inflateSync, unzlibSync } from "fflate";
import { type Dots, encodePng } from "../app/core/png";
import { createZebraString } from "../app/peripherals/zebra/labelFormat";
import { base64 } from "../app/platform/base64";
import type { Comparison, Ways } from "./measure";

/** The label's width and height in inches, as all lengths here. */
const SIZE = 2;

/**
 * The canvas is scaled by the dpi, so one px in a font is one inch: 0.17px is about 35 dots at 203
 * dpi. The y is the text's baseline.
 */
const TEXTS: readonly (readonly [text: string, x: number, y: number, font: string])[] = [
  ["Roasted tomato soup", 0.08, 0.22, "bold 0.17px sans-serif"],
  ["Prepared", 0.08, 0.38, "0.09px sans-serif"],
  ["Tue 12/29/26 6:05 AM", 0.62, 0.38, "0.1px sans-serif"],
  ["Use by", 0.08, 0.52, "0.09px sans-serif"],
  ["Fri 01/01/27 6:05 AM", 0.62, 0.52, "bold 0.12px sans-serif"],
  ["Employee", 0.08, 0.65, "0.09px sans-serif"],
  ["Maria A.", 0.62, 0.65, "0.1px serif"],
  ["Tomatoes, onions, cream (milk), olive oil,", 0.08, 0.79, "0.075px sans-serif"],
  ["vegetable stock (celery), garlic, salt, basil", 0.08, 0.88, "0.075px sans-serif"],
  ["Contains: milk, celery", 0.08, 0.98, "bold 0.08px sans-serif"],
  ["Keep refrigerated", 0.08, 1.08, "italic 0.08px serif"],
  ["$ 6.49", 1.4, 1.08, "bold 0.16px monospace"],
  ["2120001006495", 0.3, 1.74, "0.09px monospace"],
  ["Harborside Kitchen", 0.08, 1.9, "0.08px sans-serif"],
  ["118 Wharf Street", 1.15, 1.9, "0.07px sans-serif"],
];

/** Makes a pattern as uneven as that of real codes, and the same for each label. */
const createCode = () => {
  let state = 7;
  // True for the lower half of the range. From 7 the first step gives 1,282,168,116, which is not
  // below 2 ** 30, so the first bar stays white. Large products are rounded, but in the same way
  // each time.
  return () => (state = (state * 1_103_515_245 + 12_345) % 2 ** 31) < 2 ** 30;
};

/** Draws a label as kitchens print it, with texts, a barcode and a QR code. */
function drawLabel(dpi: number): Dots {
  const width = SIZE * dpi;
  const context = new OffscreenCanvas(width, width).getContext("2d");
  if (!context) throw new Error("This browser does not draw");
  // A new canvas is transparent, with zeros for its colors, and would be read as black below.
  context.fillStyle = "white";
  context.fillRect(0, 0, width, width);
  // Comes after the background, which is measured in dots. From here on, all lengths are inches.
  context.scale(dpi, dpi);
  context.fillStyle = "black";
  for (const [text, x, y, font] of TEXTS) {
    context.font = font;
    context.fillText(text, x, y);
  }
  // The bars and the squares draw from one sequence, so changing the number of bars also changes
  // the squares.
  const isBlack = createCode();
  // Rounds down to whole dots, so that all bars come out equally wide: at 203 dpi a bar has 2 dots
  // and a square 4.
  const [bar, square] = [0.0105, 0.02].map((inches) => Math.floor(inches * dpi) / dpi) as [number, number];
  for (let at = 0; at < 95; at += 1) if (isBlack()) context.fillRect(0.12 + at * bar, 1.18, bar, 0.45);
  for (let at = 0; at < 25 * 25; at += 1)
    if (isBlack())
      context.fillRect(1.35 + (at % 25) * square, 1.18 + Math.floor(at / 25) * square, square, square);

  const { data } = context.getImageData(0, 0, width, width);
  // A row starts on a whole byte: 406 dots take 51 bytes, with two bits left over.
  const row = Math.ceil(width / 8);
  const bits = new Uint8Array(row * width);
  // Reads the red value, the first of four for each pixel, and takes gray edges below 128 as
  // black. The leftmost dot is the highest bit: x = 10 sets 0x20 in the row's second byte.
  for (let y = 0; y < width; y += 1)
    for (let x = 0; x < width; x += 1)
      if ((data[(y * width + x) * 4] ?? 0) < 128) bits[y * row + (x >> 3)]! |= 0x80 >> (x & 7);
  return { width, height: width, bits };
}

const toCommand = (dots: Dots, dpi: number): string => {
  const png = base64.encode(encodePng(dots));
  return createZebraString({ png, size: { width: SIZE, height: SIZE } }, { dpi }).build();
};

/** Reads the dots back from the command, as the printer does. */
const readBack = (command: string, { width, height }: Dots): readonly number[] => {
  const png = base64.decodeBytes(/:B64:([^:]*):/.exec(command)?.[1] ?? "");
  // The PNG's signature and header take 33 bytes, and the length and name of the next part 8 more.
  const rows = unzlibSync(png.subarray(41));
  const row = Math.ceil(width / 8);
  // Each row of a PNG starts with a filter byte, which is skipped: with 51 bytes a row, byte 51 is
  // read from place 53. The subtraction is needed because a set bit is white there and black in
  // the dots.
  return Array.from({ length: row * height }, (_, at) => 255 - (rows[at + Math.floor(at / row) + 1] ?? 0));
};

/**
 * Two digits for each byte, so a label at 203 dpi with 51 times 406 bytes takes 41,412 characters.
 */
const hexOf = (bits: Uint8Array): string =>
  Array.from(bits, (byte) => byte.toString(16).padStart(2, "0")).join("");

function compareBytes(dpi: number): Ways {
  // Drawn once, ahead of the runs, so drawing is no part of what is measured.
  const dots = drawLabel(dpi);
  let text = "";
  return {
    product: {
      run: () => void (text = toCommand(dots, dpi)),
      amount: async () => text.length,
      result: async () => readBack(text, dots),
    },
    baseline: {
      run: () => void (text = hexOf(dots.bits)),
      amount: async () => text.length,
      result: async () => [...dots.bits],
    },
  };
}

/** Labels in one run: a single one is too short for the browser's coarse clock. */
const LABELS = 40;

function compareTime(dpi: number): Ways {
  const dots = drawLabel(dpi);
  let text = "";
  let packed = new Uint8Array();
  return {
    product: {
      run() {
        for (let label = 0; label < LABELS; label += 1) text = toCommand(dots, dpi);
      },
      result: async () => readBack(text, dots),
    },
    baseline: {
      run() {
        // Compresses the bare dots, without the PNG, base64 and command around them. Only the last
        // label's output is kept, as all 40 are the same.
        for (let label = 0; label < LABELS; label += 1) packed = deflateSync(dots.bits);
      },
      result: async () => [...inflateSync(packed)],
    },
  };
}

const bytes = (dpi: number, goal: number): Comparison => ({
  path: `bytes of a label at ${dpi} dpi, beside plain hex`,
  goal: { Chromium: goal },
  unit: "bytes",
  prepare: async () => compareBytes(dpi),
});

export const labelCommand: readonly Comparison[] = [
  bytes(203, 0.13),
  bytes(300, 0.1),
  {
    path: `${LABELS} labels, from dots to commands`,
    goal: { Chromium: 1.3 },
    prepare: async () => compareTime(203),
  },
];
