import decodeQR from "qr/decode.js";
import { expect, test } from "vitest";
import { getQrDots } from "./qrCode";

test.each(["HARBOR", "Crème brûlée 🍮", "long ".repeat(60)])("a camera reads %s", (text) => {
  const { width, height, bits } = getQrDots(text);
  const data = new Uint8Array(width * height * 4).fill(255);
  const bytesInRow = Math.ceil(width / 8);
  for (let y = 0; y < height; y += 1)
    for (let x = 0; x < width; x += 1)
      if ((bits[y * bytesInRow + (x >> 3)] ?? 0) & (0x80 >> (x & 7)))
        data.fill(0, (y * width + x) * 4, (y * width + x) * 4 + 3);
  expect(decodeQR({ width, height, data })).toBe(text);
});
