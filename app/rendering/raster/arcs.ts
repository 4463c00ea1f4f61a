/*
 * Turns ellipses, rounded rectangles and SVG arcs into outlines: flat lists in which each Pen
 * command is followed by its coordinates. Curves are cubic and span at most about a quarter of a
 * turn, since longer ones would stray from the ellipse. The two closed shapes begin with a Move
 * and end with a Close, whereas an arc continues from where the pen already is. Y grows downwards,
 * so growing angles run clockwise.
 */
import { Pen } from "../document/outline";

/** By this part of its radius the handles of a quarter of a circle stand away from its ends. */
const HANDLE = 0.5522847498;

/**
 * Four quarters, clockwise from the rightmost point. With a radius of 10 the handles are about
 * 5.52 long.
 */
export function ellipse(x: number, y: number, radiusX: number, radiusY: number): readonly number[] {
  const [handleX, handleY] = [radiusX * HANDLE, radiusY * HANDLE];
  const [left, right, top, bottom] = [x - radiusX, x + radiusX, y - radiusY, y + radiusY];
  const { Move, Cubic, Close } = Pen;
  return [
    [Move, right, y],
    [Cubic, right, y + handleY, x + handleX, bottom, x, bottom],
    [Cubic, x - handleX, bottom, left, y + handleY, left, y],
    [Cubic, left, y - handleY, x - handleX, top, x, top],
    [Cubic, x + handleX, top, right, y - handleY, right, y],
    [Close],
  ].flat();
}

export function roundedRectangle(
  x: number,
  y: number,
  width: number,
  height: number,
  radiusX: number,
  radiusY: number,
): readonly number[] {
  const { Move, Line, Cubic, Close } = Pen;
  const [right, bottom] = [x + width, y + height];
  // Opposite corners may meet but not overlap: at a width of 10, a radius of 8 becomes 5 and the
  // line between the corners has no length.
  const [rx, ry] = [Math.min(radiusX, width / 2), Math.min(radiusY, height / 2)];
  // Written as a negation so that NaN gives square corners too, as does a single radius of 0.
  if (!(rx > 0 && ry > 0)) return [Move, x, y, Line, right, y, Line, right, bottom, Line, x, bottom, Close];
  // Measured from the corner, not from the end of the curve, hence the remainder: about 4.48 for a
  // radius of 10.
  const [handleX, handleY] = [rx * (1 - HANDLE), ry * (1 - HANDLE)];
  return [
    [Move, x + rx, y],
    [Line, right - rx, y],
    [Cubic, right - handleX, y, right, y + handleY, right, y + ry],
    [Line, right, bottom - ry],
    [Cubic, right, bottom - handleY, right - handleX, bottom, right - rx, bottom],
    [Line, x + rx, bottom],
    [Cubic, x + handleX, bottom, x, bottom - handleY, x, bottom - ry],
    [Line, x, y + ry],
    [Cubic, x, y + handleY, x + handleX, y, x + rx, y],
    [Close],
  ].flat();
}

/** The arc of an SVG path as curves: from one end to the other, as its flags choose among the four that fit. */
export function arcTo(
  [fromX, fromY]: readonly [number, number],
  [rx, ry, degrees, isLarge, isClockwise, toX, toY]: readonly number[],
): readonly number[] {
  let radiusX = Math.abs(rx ?? 0);
  let radiusY = Math.abs(ry ?? 0);
  const [endX, endY] = [toX ?? fromX, toY ?? fromY];
  if (!(radiusX && radiusY)) return [Pen.Line, endX, endY];
  const turn = ((degrees ?? 0) * Math.PI) / 180;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  // In the ellipse's own directions, from the middle between both ends.
  const [halfX, halfY] = [(fromX - endX) / 2, (fromY - endY) / 2];
  const [x, y] = [cos * halfX + sin * halfY, cos * halfY - sin * halfX];
  // Above 1 the ellipse is too small to touch both ends. From (0, 0) to (40, 0) with radii of 10
  // it is 4, so both radii grow by its root to 20.
  const reach = (x * x) / (radiusX * radiusX) + (y * y) / (radiusY * radiusY);
  // Both ends are the same point, so there is nothing to draw, and 1 / reach below would be
  // infinite.
  if (reach === 0) return [];
  if (reach > 1) {
    radiusX *= Math.sqrt(reach);
    radiusY *= Math.sqrt(reach);
  }
  const side = Boolean(isLarge) === Boolean(isClockwise) ? -1 : 1;
  // Reach keeps its old value after the radii have grown, so the difference is negative then. The
  // 0 puts the centre midway between the ends.
  const factor = side * Math.sqrt(Math.max(0, 1 / reach - 1));
  const [centerX, centerY] = [(factor * radiusX * y) / radiusY, (-factor * radiusY * x) / radiusX];
  const start = Math.atan2((y - centerY) / radiusY, (x - centerX) / radiusX);
  const end = Math.atan2((-y - centerY) / radiusY, (-x - centerX) / radiusX);
  let sweep = end - start;
  // The difference of two angles may have the wrong sign for the direction asked for. A full turn
  // more or less mends that and keeps the same end.
  if (isClockwise && sweep < 0) sweep += 2 * Math.PI;
  if (!isClockwise && sweep > 0) sweep -= 2 * Math.PI;
  // The small deduction keeps a rounding error from splitting an exact quarter into two pieces.
  const pieces = Math.ceil(Math.abs(sweep) / (Math.PI / 2) - 1e-6);
  const step = sweep / pieces;
  // For the unit circle. A quarter gives about 0.5523, the same as HANDLE, and an anticlockwise
  // step gives a negative length, which turns the handles round.
  const handle = (4 / 3) * Math.tan(step / 4);
  // Leads from the unit circle back to the label: stretches by the radii, turns the axes, and
  // moves the origin from the middle between the ends.
  const place = (unitX: number, unitY: number): readonly [number, number] => {
    const [ownX, ownY] = [centerX + radiusX * unitX, centerY + radiusY * unitY];
    return [cos * ownX - sin * ownY + (fromX + endX) / 2, sin * ownX + cos * ownY + (fromY + endY) / 2];
  };
  return Array.from({ length: pieces }, (_, piece) => {
    const [first, last] = [start + piece * step, start + (piece + 1) * step];
    const [firstX, firstY, lastX, lastY] = [Math.cos(first), Math.sin(first), Math.cos(last), Math.sin(last)];
    return [
      Pen.Cubic,
      ...place(firstX - handle * firstY, firstY + handle * firstX),
      ...place(lastX + handle * lastY, lastY - handle * lastX),
      ...place(lastX, lastY),
    ];
  }).flat();
}
