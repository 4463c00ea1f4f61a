/*
 * Computes a picture of 640 by 200 points in code and packs it as a PNG, with zlib for the
 * compression and the checksums. drawStripChart asks colorAt for each point, row by row from the
 * top, and wraps the header, the compressed rows and the end mark with chunk. The size constants
 * feed the geometry, the header and the exported size alike, so they must change together.
 */
import { crc32, deflateSync } from "node:zlib";
import { idOf } from "./rows";

// The colours of a sanitizer test strip, as a picture that every device can show.

export const stripChartId = idOf("picture", "Sanitizer test strip");

/** Colours from 0 to 400 ppm. The third is right. */
const STRIPS = [
  [250, 204, 21],
  [190, 215, 90],
  [74, 160, 110],
  [32, 110, 120],
  [30, 64, 110],
] as const;
const RIGHT = 2;

const WIDTH = 640;
const HEIGHT = 200;
export const stripChartSize = { width: WIDTH, height: HEIGHT };
const PAPER = [248, 250, 252] as const;
const FRAME = [21, 128, 61] as const;

const colorAt = (x: number, y: number): readonly [number, number, number] => {
  const width = WIDTH / STRIPS.length;
  const strip = Math.floor(x / width);
  const [left, right] = [x % width, width - (x % width)];
  // Distance to the nearest border of the strip. At x = 300 and y = 10 the strip is 2, left is 44,
  // right is 84, so edge is 10 and the point belongs to the frame; at y = 5 it is paper.
  const edge = Math.min(left, right, y, HEIGHT - y);
  if (edge > 20) return STRIPS[strip] ?? PAPER;
  return strip === RIGHT && edge > 8 && edge <= 14 ? FRAME : PAPER;
};

const chunk = (type: string, data: Buffer): Buffer => {
  const content = Buffer.concat([Buffer.from(type, "latin1"), data]);
  const numbers = Buffer.alloc(8);
  numbers.writeUInt32BE(data.length, 0);
  // PNG counts only the data in the length, but the checksum covers the type as well.
  numbers.writeUInt32BE(crc32(content), 4);
  return Buffer.concat([numbers.subarray(0, 4), content, numbers.subarray(4)]);
};

/** A PNG file of three bytes for each point. */
export const drawStripChart = (): Buffer => {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(WIDTH, 0);
  header.writeUInt32BE(HEIGHT, 4);
  header.set([8, 2, 0, 0, 0], 8);
  // The 0 in front of each row is PNG's filter type "none"; without it the decoder would take the
  // first colour byte for the filter.
  const rows = Array.from({ length: HEIGHT }, (_, y) => [
    0,
    ...Array.from({ length: WIDTH }, (_column, x) => colorAt(x, y)).flat(),
  ]);
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk("IHDR", header),
    chunk("IDAT", deflateSync(Buffer.from(rows.flat()))),
    chunk("IEND", Buffer.alloc(0)),
  ]);
};
