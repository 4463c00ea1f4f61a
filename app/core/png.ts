import { zlibSync } from "fflate";

/** A picture in black and white, as printers want it. */
export interface Dots {
  readonly width: number;
  readonly height: number;
  /** Row by row, eight dots in each byte, the first in its highest bit. A set bit is black; each row begins a new byte. */
  readonly bits: Uint8Array;
}

/** A browser takes longer to clear memory than to search a label: less of it gives the same size in less time. */
const PACKING = { mem: 1 } as const;

const SIGNATURE = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a];
/** One bit for each dot, and no colours. */
const FORMAT = [1, 0, 0, 0, 0];
/** Length, type and check value of a chunk. */
const AROUND_DATA = 12;

const CRC_TABLE = Uint32Array.from({ length: 256 }, (_, byte) => {
  let crc = byte;
  for (let bit = 0; bit < 8; bit += 1) crc = crc & 1 ? 0xedb88320 ^ (crc >>> 1) : crc >>> 1;
  return crc;
});

const crc32 = (bytes: Uint8Array): number => {
  let crc = 0xffffffff;
  for (const byte of bytes) crc = (CRC_TABLE[(crc ^ byte) & 0xff] ?? 0) ^ (crc >>> 8);
  return ~crc;
};

const fourBytes = (value: number): readonly number[] =>
  [24, 16, 8, 0].map((shift) => (value >>> shift) & 0xff);

/** The rows as PNG has them: black is 0, and each begins with a byte that says how it was filtered, which is not at all. */
const toRows = ({ width, height, bits }: Dots): Uint8Array => {
  const length = Math.ceil(width / 8);
  const rows = new Uint8Array(height * (length + 1));
  for (let row = 0, from = 0, to = 1; row < height; row += 1, to += 1)
    for (const end = from + length; from < end; from += 1, to += 1) rows[to] = ~(bits[from] ?? 0);
  return rows;
};

export const encodePng = (dots: Dots): Uint8Array => {
  const header = [...fourBytes(dots.width), ...fourBytes(dots.height), ...FORMAT];
  const chunks = [
    ["IHDR", header],
    ["IDAT", zlibSync(toRows(dots), PACKING)],
    ["IEND", []],
  ] as const;
  const size = chunks.reduce((sum, [, { length }]) => sum + length + AROUND_DATA, SIGNATURE.length);
  const png = new Uint8Array(size);
  const view = new DataView(png.buffer);
  png.set(SIGNATURE);
  let at = SIGNATURE.length;
  for (const [type, data] of chunks) {
    view.setUint32(at, data.length);
    png.set(
      Array.from(type, (letter) => letter.charCodeAt(0)),
      at + 4,
    );
    png.set(data, at + 8);
    const end = at + 8 + data.length;
    view.setInt32(end, crc32(png.subarray(at + 4, end)));
    at = end + 4;
  }
  return png;
};
