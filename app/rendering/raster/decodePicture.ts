import { type DecodedPng, decode as decodePng, hasPngSignature } from "fast-png";
import { decode as decodeJpeg } from "jpeg-js";
import { base64 } from "../../platform/base64";
import { darknessOf } from "./style";

/** A photo or logo, reduced to what a printer of black dots needs. */
export interface Picture {
  readonly width: number;
  readonly height: number;
  /** From 0 for white to 255 for black, row by row. */
  readonly darkness: Uint8Array;
  /** The opacity from 0 to 255. */
  readonly alpha: Uint8Array;
  /** A photo keeps its greys as patterns; lettering would get rough edges from them. */
  readonly hasGreys: boolean;
}

/** A picture may hold this share of greys at its edges and is a drawing all the same. */
const GREYS_OF_DRAWINGS = 0.1;

type Pixel = readonly [red: number, green: number, blue: number, alpha: number];

function toPicture(width: number, height: number, pixelAt: (x: number, y: number) => Pixel): Picture {
  const darkness = new Uint8Array(width * height);
  const alpha = new Uint8Array(width * height);
  let greys = 0;
  for (let y = 0, at = 0; y < height; y += 1)
    for (let x = 0; x < width; x += 1, at += 1) {
      const [red, green, blue, opaque] = pixelAt(x, y);
      const dark = Math.round(255 * darknessOf(red, green, blue));
      darkness[at] = dark;
      alpha[at] = opaque;
      if (dark > 32 && dark < 223 && opaque > 32) greys += 1;
    }
  return { width, height, darkness, alpha, hasGreys: greys > GREYS_OF_DRAWINGS * width * height };
}

function readPng({ width, height, data, depth, channels, palette, transparency }: DecodedPng): Picture {
  const samplesInRow = width * channels;
  const rowLength = Math.ceil((samplesInRow * Math.min(8, depth)) / 8);
  const mostOf = 2 ** Math.min(8, depth) - 1;
  const sampleAt = (y: number, sample: number): number => {
    if (depth >= 8) return (data[y * rowLength + sample] ?? 0) >> (depth - 8);
    const bit = sample * depth;
    return ((data[y * rowLength + (bit >> 3)] ?? 0) >> (8 - depth - (bit & 7))) & mostOf;
  };
  return toPicture(width, height, (x, y) => {
    const at = x * channels;
    if (palette) {
      const [red = 0, green = 0, blue = 0, alpha = 255] = palette[sampleAt(y, at)] ?? [];
      return [red, green, blue, alpha];
    }
    const scale = 255 / mostOf;
    const first = sampleAt(y, at) * scale;
    if (channels < 3) {
      const isClear = transparency && channels === 1 && sampleAt(y, at) === transparency[0];
      return [first, first, first, channels === 2 ? sampleAt(y, at + 1) * scale : isClear ? 0 : 255];
    }
    return [first, sampleAt(y, at + 1), sampleAt(y, at + 2), channels === 4 ? sampleAt(y, at + 3) : 255];
  });
}

/** Throws for an address that holds neither a PNG nor a JPEG. */
export function decodePicture(address: string): Picture {
  const bytes = base64.decodeBytes(address.slice(address.indexOf(",") + 1).replace(/\s/g, ""));
  if (hasPngSignature(bytes)) return readPng(decodePng(bytes));
  const { width, height, data } = decodeJpeg(bytes, { useTArray: true });
  return toPicture(width, height, (x, y) => {
    const at = (y * width + x) * 4;
    return [data[at] ?? 0, data[at + 1] ?? 0, data[at + 2] ?? 0, 255];
  });
}
