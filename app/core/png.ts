import { zlibSync } from "fflate";

/** A picture in black and white, as printers want it. */
export interface Dots {
  readonly width: number;
  readonly height: number;
  /** Row by row, eight dots in each byte, the first in its highest bit. A set bit is black; each row begins a new byte. */
  readonly bits: Uint8Array;
}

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

const chunk = (type: string, data: ArrayLike<number>): Uint8Array => {
  const bytes = new Uint8Array(data.length + AROUND_DATA);
  const view = new DataView(bytes.buffer);
  view.setUint32(0, data.length);
  for (let at = 0; at < type.length; at += 1) bytes[4 + at] = type.charCodeAt(at);
  bytes.set(data, 8);
  view.setInt32(data.length + 8, crc32(bytes.subarray(4, -4)));
  return bytes;
};

const fourBytes = (value: number): readonly number[] =>
  [24, 16, 8, 0].map((shift) => (value >>> shift) & 0xff);

/** There black is 0, and each row begins with a byte that says how it was filtered: not at all. */
const toRows = ({ width, height, bits }: Dots): Uint8Array => {
  const length = Math.ceil(width / 8);
  const rows = new Uint8Array(height * (length + 1));
  for (let row = 0, from = 0, to = 1; row < height; row += 1, to += 1)
    for (const end = from + length; from < end; from += 1, to += 1) rows[to] = ~(bits[from] ?? 0);
  return rows;
};

export const encodePng = (dots: Dots): Uint8Array => {
  const header = [...fourBytes(dots.width), ...fourBytes(dots.height), ...FORMAT];
  const parts = [SIGNATURE, chunk("IHDR", header), chunk("IDAT", zlibSync(toRows(dots))), chunk("IEND", [])];
  const png = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const part of parts) {
    png.set(part, at);
    at += part.length;
  }
  return png;
};
