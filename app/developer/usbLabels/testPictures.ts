import { encodePng } from "../../core/png";
import { base64 } from "../../platform/base64";

// In dots: six inches of a label that is 2.19 inches wide, at 203 dots to the inch.
const WIDTH = 445;
export const HEIGHT = 1218;
const DOTS_PER_INCH = 203;

type IsBlack = (x: number, y: number) => boolean;

/**
 * A frame, which shows whether all of the picture was printed and where, with a line at each inch and a short one at
 * each eighth.
 */
const ruler: IsBlack = (x, y) =>
  Math.min(x, y, WIDTH - 1 - x, HEIGHT - 1 - y) < 3 ||
  y % DOTS_PER_INCH < 2 ||
  (x < 20 && y % (DOTS_PER_INCH / 8) < 2);

const CELL = 4;

/** Cells that look like noise, so that the picture can't be compressed much. They are the same each time. */
const noise: IsBlack = (x, y) => {
  const cell = Math.floor(y / CELL) * WIDTH + Math.floor(x / CELL);
  const mixed = Math.imul(cell ^ (cell >>> 7), 0x85ebca6b);
  return Math.imul(mixed ^ (mixed >>> 13), 0xc2b2ae35) >>> 31 === 1;
};

/** Gives a PNG as Base64 text. */
const draw = (isBlack: IsBlack): string => {
  const rowLength = Math.ceil(WIDTH / 8);
  const bits = new Uint8Array(rowLength * HEIGHT);
  for (let y = 0; y < HEIGHT; y += 1)
    for (let x = 0; x < WIDTH; x += 1) if (isBlack(x, y)) bits[y * rowLength + (x >> 3)]! |= 0x80 >> (x & 7);
  return base64.encode(encodePng({ width: WIDTH, height: HEIGHT, bits }));
};

export const drawLightPicture = (): string => draw(ruler);
export const drawDensePicture = (): string => draw(noise);
