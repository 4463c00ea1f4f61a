import type { XmlElement } from "../document/xml";
import { Canvas } from "./Canvas";
import type { Picture } from "./decodePicture";
import type { Bounds } from "./fillOutline";
import { invert, type Matrix, multiply, scaleOf } from "./matrix";
import type { Viewport } from "./shapes";
import { fit, getFrame } from "./viewports";

/** The mean of the points that come together in one dot: its darkness from 0 to 1, or null where the picture is clear. */
function readDot(
  { width, height, darkness, alpha }: Picture,
  x: number,
  y: number,
  reach: number,
): number | null {
  // In an enlarged picture, a dot covers a single point.
  const from = (middle: number) =>
    reach > 0.5 ? Math.max(0, Math.round(middle - reach)) : Math.floor(middle);
  const to = (middle: number, end: number) =>
    reach > 0.5 ? Math.min(end, Math.round(middle + reach)) : Math.floor(middle) + 1;
  const [left, right, top, bottom] = [from(x), to(x, width), from(y), to(y, height)];
  let [dark, opaque, count] = [0, 0, 0];
  for (let row = top; row < bottom; row += 1)
    for (let column = left; column < right; column += 1) {
      const at = row * width + column;
      const weight = alpha[at] ?? 0;
      dark += (darkness[at] ?? 0) * weight;
      opaque += weight;
      count += 1;
    }
  return opaque * 2 < count * 255 ? null : dark / opaque / 255;
}

/** Lays the picture of an `image` element on the canvas. */
export function drawPicture(
  canvas: Canvas,
  picture: Picture,
  image: XmlElement,
  {
    matrix,
    bounds,
    viewport,
  }: { readonly matrix: Matrix; readonly bounds: Bounds; readonly viewport: Viewport },
): void {
  const { width, height } = picture;
  const whole = { x: 0, y: 0, width, height };
  const { attributes } = image;
  const hasGreys = picture.hasGreys && attributes["image-rendering"] !== "crisp-edges";
  const frame = getFrame({ ...image, attributes: { width, height, ...attributes } }, viewport);
  const place = multiply(matrix, fit(whole, frame, String(attributes.preserveAspectRatio ?? "")));
  const [a, b, c, d, e, f] = invert(place);
  /** How many of its points come together in a dot, to each side of the middle. */
  const reach = 0.5 / scaleOf(place);
  for (let y = bounds.top; y < bounds.bottom; y += 1)
    for (let x = bounds.left; x < bounds.right; x += 1) {
      const fromX = a * (x + 0.5) + c * (y + 0.5) + e;
      const fromY = b * (x + 0.5) + d * (y + 0.5) + f;
      if (fromX < 0 || fromY < 0 || fromX >= width || fromY >= height) continue;
      const dark = readDot(picture, fromX, fromY, reach);
      if (dark !== null) canvas.setDot(x, y, hasGreys ? Canvas.isBlackAt(x, y, dark) : dark >= 0.5);
    }
}
