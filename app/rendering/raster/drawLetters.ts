import { keepBy } from "../document/keepBy";
import type { Lettering, Outline } from "../document/outline";
import type { Canvas } from "./Canvas";
import { type Bounds, fillOutline, type Mask } from "./fillOutline";
import type { Matrix } from "./matrix";

const MOST_SIZES = 100;
/** Filled letters, by their size and direction. Dates and names of one label have the letters of the next. */
const keepMasks = keepBy<WeakMap<Outline, Mask>>(MOST_SIZES);

const EVERYWHERE: Bounds = { left: -Infinity, top: -Infinity, right: Infinity, bottom: Infinity };

/** Letters stand on whole dots: each looks the same wherever it comes again, which small ones need to be read. */
export function drawLetters(
  { letters, fontSize }: Lettering,
  [a, b, c, d, e, f]: Matrix,
  bounds: Bounds,
  canvas: Canvas,
  darkness: number,
): void {
  const matrixAt = (right: number, down: number): Matrix => [
    a * fontSize,
    b * fontSize,
    c * fontSize,
    d * fontSize,
    right,
    down,
  ];
  const inPlace = matrixAt(0, 0);
  const masks = keepMasks(inPlace.join(" "), () => new WeakMap());
  for (const { outline, x, y } of letters) {
    const mask = masks.get(outline) ?? fillOutline(outline, inPlace, EVERYWHERE);
    // A space covers no dots.
    if (!mask) continue;
    masks.set(outline, mask);
    const right = Math.round((a * x + c * y) * fontSize + e);
    const down = Math.round((b * x + d * y) * fontSize + f);
    const isWhole =
      mask.left + right >= bounds.left &&
      mask.right + right <= bounds.right &&
      mask.top + down >= bounds.top &&
      mask.top + mask.rows + down <= bounds.bottom;
    if (isWhole) canvas.lay(mask, darkness, right, down);
    else {
      const part = fillOutline(outline, matrixAt(right, down), bounds);
      if (part) canvas.lay(part, darkness);
    }
  }
}
