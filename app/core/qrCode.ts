import encodeQR from "qr";
import { base64 } from "../platform/base64";
import { type Dots, encodePng } from "./png";

/** Dots along one side, or a little less: sharp on a screen, and on paper. */
const SIZE = 840;

/** How much of it may be covered. With "high" there is room for a logo in its middle. */
type Redundancy = "medium" | "high";

export const getQrDots = (text: string, redundancy: Redundancy = "medium"): Dots => {
  // The white edge cannot be narrower.
  const squares = encodeQR(text, "raw", { border: 1, ecc: redundancy });
  const scale = Math.floor(SIZE / squares.length);
  const size = squares.length * scale;
  const bytesInRow = Math.ceil(size / 8);
  const bits = new Uint8Array(size * bytesInRow);
  for (let y = 0; y < size; y += 1)
    for (let x = 0; x < size; x += 1)
      if (squares[Math.floor(y / scale)]?.[Math.floor(x / scale)])
        bits[y * bytesInRow + (x >> 3)]! |= 0x80 >> (x & 7);
  return { width: size, height: size, bits };
};

/** The address of a picture from which other devices read the text. */
export const drawQrCode = (text: string, redundancy?: Redundancy): string =>
  `data:image/png;base64,${base64.encode(encodePng(getQrDots(text, redundancy)))}`;
