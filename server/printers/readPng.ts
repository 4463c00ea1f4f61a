import { crc32, inflateSync } from "node:zlib";

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
/** Values for each dot, by the picture's colour type. */
const VALUES: Readonly<Record<number, number>> = { 0: 1, 2: 3, 3: 1, 4: 2, 6: 4 };
/** Bytes for length, type and check value of each chunk. */
const AROUND_DATA = 12;
/** Bytes of all dots. Printers have no more memory, and the longest label takes less. */
const MOST_BYTES = 8 * 1024 * 1024;

/** A picture's size in dots. Fails where a printer could not draw it. */
export function readPng(png: Buffer): { readonly width: number; readonly height: number } {
  if (!png.subarray(0, SIGNATURE.length).equals(SIGNATURE)) throw new Error("This is no PNG");
  const chunks = new Map<string, Buffer[]>();
  for (let at = SIGNATURE.length; at < png.length;) {
    const end = at + AROUND_DATA + png.readUInt32BE(at);
    const content = png.subarray(at + 4, end - 4);
    if (end > png.length || png.readUInt32BE(end - 4) !== crc32(content))
      throw new Error("A part of the PNG is broken");
    const type = content.toString("latin1", 0, 4);
    chunks.set(type, [...(chunks.get(type) ?? []), content.subarray(4)]);
    at = end;
  }
  const [header] = chunks.get("IHDR") ?? [];
  if (!header || !chunks.has("IEND")) throw new Error("The PNG is not whole");
  const [width, height] = [header.readUInt32BE(0), header.readUInt32BE(4)];
  const bits = header.readUInt8(8) * (VALUES[header.readUInt8(9)] ?? 0);
  const size = height * (1 + Math.ceil((width * bits) / 8));
  if (size > MOST_BYTES) throw new Error("The PNG is larger than any label");
  // It may hold far more than it says.
  const rows = inflateSync(Buffer.concat(chunks.get("IDAT") ?? []), { maxOutputLength: MOST_BYTES });
  if (rows.length !== size) throw new Error("The PNG has not as many dots as it says");
  return { width, height };
}
