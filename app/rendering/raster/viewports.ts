/*
 * Works out where the content of a nested picture goes, as a matrix to apply to its coordinates.
 * `enterSvg` takes the element's frame from `getFrame` and, if there is a usable `viewBox`, lets
 * `fit` map that box onto the frame.
 */
import { NUMBERS } from "../document/transforms";
import type { XmlElement } from "../document/xml";
import { type Matrix, multiply, scaling, translation } from "./matrix";
import { readLength, type Viewport } from "./shapes";

const toShare = (align: string): number => (align === "Min" ? 0 : align === "Max" ? 1 : 0.5);

interface Frame extends Viewport {
  readonly x: number;
  readonly y: number;
}

/** Fits a picture into a frame of another size. By default all of it is shown, in the middle. */
export function fit(from: Frame, to: Frame, preserveAspectRatio = ""): Matrix {
  const [scaleX, scaleY] = [to.width / from.width, to.height / from.height];
  const move = translation(-from.x, -from.y);
  if (preserveAspectRatio.includes("none"))
    return multiply(translation(to.x, to.y), multiply(scaling(scaleX, scaleY), move));
  const scale = preserveAspectRatio.includes("slice") ? Math.max(scaleX, scaleY) : Math.min(scaleX, scaleY);
  // A picture of 50 by 25 in a frame of 100 by 100 is scaled by 2, the smaller factor. That leaves
  // 50 free below a height of 50, and `Mid` moves it down by 25.
  const [, alignX = "Mid", alignY = "Mid"] = /x(Min|Mid|Max)Y(Min|Mid|Max)/.exec(preserveAspectRatio) ?? [];
  const x = to.x + (to.width - from.width * scale) * toShare(alignX);
  const y = to.y + (to.height - from.height * scale) * toShare(alignY);
  return multiply(translation(x, y), multiply(scaling(scale), move));
}

export const getFrame = ({ attributes }: XmlElement, { width, height }: Viewport): Frame => ({
  x: readLength(attributes.x, width),
  y: readLength(attributes.y, height),
  width: readLength(attributes.width, width, width),
  height: readLength(attributes.height, height, height),
});

/** The place of an `svg` element's content, and the size to which percentages in it refer. */
export function enterSvg(svg: XmlElement, outer: Viewport): readonly [Matrix, Viewport, Frame] {
  const frame = getFrame(svg, outer);
  const [x = 0, y = 0, width = 0, height = 0] = (
    String(svg.attributes.viewBox ?? "").match(NUMBERS) ?? []
  ).map(Number);
  // A missing or empty box would make `fit` divide by zero, so the content is only moved to its
  // frame.
  if (!(width > 0 && height > 0)) return [translation(frame.x, frame.y), frame, frame];
  const aspect = String(svg.attributes.preserveAspectRatio ?? "");
  // Percentages inside refer to the `viewBox`, as the matrix already does the enlarging.
  return [fit({ x, y, width, height }, frame, aspect), { width, height }, frame];
}
