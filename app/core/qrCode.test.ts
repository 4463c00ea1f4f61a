/*
 * Draws QR codes and lets a separate decoder read them, so that what counts is whether the text
 * comes back, even when the middle is covered.
 */
import decodeQR from "qr/decode.js";
import { expect, test } from "vitest";
import type { Dots } from "./png";
import { getQrDots } from "./qrCode";

const read = ({ width, height, bits }: Dots): string => {
  // Starts as opaque white; a black dot then clears red, green and blue but leaves alpha at 255.
  const data = new Uint8Array(width * height * 4).fill(255);
  const bytesInRow = Math.ceil(width / 8);
  for (let y = 0; y < height; y += 1)
    for (let x = 0; x < width; x += 1)
      if ((bits[y * bytesInRow + (x >> 3)] ?? 0) & (0x80 >> (x & 7)))
        data.fill(0, (y * width + x) * 4, (y * width + x) * 4 + 3);
  return decodeQR({ width, height, data });
};

test.each(["HARBOR", "Crème brûlée 🍮", "long ".repeat(60)])("a camera reads %s", (text) => {
  expect(read(getQrDots(text))).toBe(text);
});

test("a camera reads past a logo in the middle", () => {
  const dots = getQrDots("https://support.kevra.example", "high");
  const { width, bits } = dots;
  const bytesInRow = Math.ceil(width / 8);
  const [first, last] = [0.3625, 0.6375].map((part) => Math.round(width * part)) as [number, number];
  // Clears whole bytes in the very array that `dots` holds, so the left and right edges fall on
  // multiples of 8 dots.
  for (let y = first; y < last; y += 1)
    bits.fill(0, y * bytesInRow + (first >> 3), y * bytesInRow + (last >> 3));
  expect(read(dots)).toBe("https://support.kevra.example");
});
