import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import { prepareZXingModule, readBarcodes } from "zxing-wasm/reader";
import { decodePicture } from "../rendering/raster/decodePicture";

const reader = createRequire(import.meta.url).resolve("zxing-wasm/reader/zxing_reader.wasm");
prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(await readFile(reader)).buffer } });

/** Width of the margin around the label, without which some codes can't be read. */
const EDGE = 20;

/** Reads the codes on a label with the application's own scanner. `png` is the address of its picture. */
export async function readCodes(png: string): Promise<readonly string[]> {
  const { width, height, darkness } = decodePicture(png);
  const [fullWidth, fullHeight] = [width + 2 * EDGE, height + 2 * EDGE];
  const data = new Uint8ClampedArray(fullWidth * fullHeight * 4).fill(255);
  for (let at = 0; at < darkness.length; at += 1) {
    const pixel = ((Math.floor(at / width) + EDGE) * fullWidth + (at % width) + EDGE) * 4;
    data.fill(255 - (darkness[at] ?? 0), pixel, pixel + 3);
  }
  const picture = { data, width: fullWidth, height: fullHeight, colorSpace: "srgb" } as ImageData;
  const codes = await readBarcodes(picture, { textMode: "Plain" });
  return codes.map(({ text }) => text);
}
