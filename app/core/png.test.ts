/*
 * Checks the PNG encoder by reading its output back with Node's own zlib. A small decoder walks
 * through the chunks, compares their check values and draws the dots as text, so that the test
 * compares pictures.
 */
import { crc32, inflateSync } from "node:zlib";
import { expect, test } from "vitest";
import { encodePng } from "./png";

/** What a reader of PNG files sees: chunks that are whole, and the dots of each row. */
const decode = (png: Uint8Array) => {
  const bytes = Buffer.from(png);
  const chunks = new Map<string, Buffer>();
  // The chunks begin behind the 8 bytes of the signature.
  for (let at = 8; at < bytes.length;) {
    const length = bytes.readUInt32BE(at);
    // The check value covers the type and the data, but not the length before them.
    const content = bytes.subarray(at + 4, at + 8 + length);
    expect(bytes.readUInt32BE(at + 8 + length)).toBe(crc32(content));
    chunks.set(content.toString("latin1", 0, 4), content.subarray(4));
    at += length + 12;
  }
  const header = chunks.get("IHDR") ?? expect.fail("No header");
  const [width, height] = [header.readUInt32BE(0), header.readUInt32BE(4)];
  const rows = inflateSync(chunks.get("IDAT") ?? "");
  const length = 1 + Math.ceil(width / 8);
  // A set bit is white here. Dot 9 lies in the second byte of its row, shifted left by 1 to meet
  // 0x80.
  const isBlack = (x: number, y: number) => !(((rows[y * length + 1 + (x >> 3)] ?? 0) << (x & 7)) & 0x80);
  const dots = Array.from({ length: height }, (_, y) =>
    Array.from({ length: width }, (_none, x) => (isBlack(x, y) ? "#" : ".")).join(""),
  );
  return { format: [...header.subarray(8)], dots, names: [...chunks.keys()] };
};

test("a picture in black and white becomes a PNG with one bit for each dot", () => {
  const bits = Uint8Array.of(0b10000001, 0b01000000, 0b11111111, 0b10000000);
  const { format, dots, names } = decode(encodePng({ width: 10, height: 2, bits }));
  expect(names).toEqual(["IHDR", "IDAT", "IEND"]);
  expect(format).toEqual([1, 0, 0, 0, 0]);
  expect(dots).toEqual(["#......#.#", "#########."]);
});
