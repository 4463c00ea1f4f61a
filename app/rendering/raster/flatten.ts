/*
 * Turns the pens and coordinates of an outline into straight edges, moved by the matrix and ready
 * to be filled or followed. All calls write into the same `lines`, so a caller has to be done with
 * one result before it asks for the next.
 */
import { type Outline, Pen } from "../document/outline";
import type { Matrix } from "./matrix";

/** Dots by which a line may leave its curve. */
const TOLERANCE = 0.1;

/** Straight pieces, each as x1 y1 x2 y2. The room is used again for the next outline. */
interface Lines {
  values: Float64Array;
  /**
   * Counts numbers, not lines: four for each. What lies behind it in `values` is left over from
   * earlier outlines.
   */
  length: number;
}

const lines: Lines = { values: new Float64Array(8192), length: 0 };

/**
 * Doubles the room when it is full. This replaces `values`, so an array taken from `lines` earlier
 * would no longer get the new lines.
 */
function addLine(x1: number, y1: number, x2: number, y2: number): void {
  const at = lines.length;
  if (at + 4 > lines.values.length) {
    const larger = new Float64Array(lines.values.length * 2);
    larger.set(lines.values);
    lines.values = larger;
  }
  const { values } = lines;
  values[at] = x1;
  values[at + 1] = y1;
  values[at + 2] = x2;
  values[at + 3] = y2;
  lines.length = at + 4;
}

/**
 * The gap between curve and line shrinks with the square of the pieces, hence the root. A gap of
 * 2.5 dots needs the root of 25, so 5 pieces; no gap still needs one.
 */
const countPieces = (bend: number): number => Math.max(1, Math.ceil(Math.sqrt(bend / TOLERANCE)));

/**
 * Cuts an outline into straight lines, in dots. `close` ends shapes that the outline leaves open, as a fill needs it. It runs for
 * every letter that is new on a label, so it makes no objects on its way.
 */
export function flatten(outline: Outline, [a, b, c, d, e, f]: Matrix, close = true): Lines {
  lines.length = 0;
  let startX = 0;
  let startY = 0;
  let x = 0;
  let y = 0;
  for (let index = 0; index < outline.length;) {
    const pen = outline[index] ?? Pen.Close;
    const u1 = outline[index + 1] ?? 0;
    const v1 = outline[index + 2] ?? 0;
    // A shape ends at `Close`, or at the next `Move` if open ones are to be closed. The pen
    // returns to the start, from where a line may go on.
    if (pen === Pen.Close || (pen === Pen.Move && close)) {
      if (x !== startX || y !== startY) addLine(x, y, startX, startY);
      x = startX;
      y = startY;
    }
    if (pen === Pen.Close) {
      index += 1;
      continue;
    }
    // Points are moved before curves are cut, so that the tolerance is measured in dots at any
    // scale.
    const x1 = a * u1 + c * v1 + e;
    const y1 = b * u1 + d * v1 + f;
    if (pen === Pen.Move) {
      x = x1;
      y = y1;
      startX = x1;
      startY = y1;
      index += 3;
    } else if (pen === Pen.Line) {
      addLine(x, y, x1, y1);
      x = x1;
      y = y1;
      index += 3;
    } else {
      const u2 = outline[index + 3] ?? 0;
      const v2 = outline[index + 4] ?? 0;
      const x2 = a * u2 + c * v2 + e;
      const y2 = b * u2 + d * v2 + f;
      const fromX = x;
      const fromY = y;
      if (pen === Pen.Quadratic) {
        const bend = Math.abs(fromX - 2 * x1 + x2) + Math.abs(fromY - 2 * y1 + y2);
        // A quadratic curve leaves its chord by at most a quarter of the bend. From 0 0 by 4 8 to
        // 8 0 the bend is 16, the gap 4, and the root of 40 gives 7 pieces.
        const pieces = countPieces(bend / 4);
        for (let piece = 1; piece <= pieces; piece += 1) {
          const t = piece / pieces;
          const rest = 1 - t;
          // In the last piece `t` is 1 and `rest` 0, so it ends exactly on the curve's end and
          // leaves no gap.
          const toX = rest * rest * fromX + 2 * rest * t * x1 + t * t * x2;
          const toY = rest * rest * fromY + 2 * rest * t * y1 + t * t * y2;
          addLine(x, y, toX, toY);
          x = toX;
          y = toY;
        }
        index += 5;
      } else {
        const u3 = outline[index + 5] ?? 0;
        const v3 = outline[index + 6] ?? 0;
        const x3 = a * u3 + c * v3 + e;
        const y3 = b * u3 + d * v3 + f;
        const bend = Math.max(
          Math.abs(fromX - 2 * x1 + x2) + Math.abs(fromY - 2 * y1 + y2),
          Math.abs(x1 - 2 * x2 + x3) + Math.abs(y1 - 2 * y2 + y3),
        );
        // For a cubic curve, three quarters of its larger bend is the most it can leave its chord.
        const pieces = countPieces(0.75 * bend);
        for (let piece = 1; piece <= pieces; piece += 1) {
          const t = piece / pieces;
          const rest = 1 - t;
          const first = rest * rest * rest;
          const second = 3 * rest * rest * t;
          const third = 3 * rest * t * t;
          const fourth = t * t * t;
          const toX = first * fromX + second * x1 + third * x2 + fourth * x3;
          const toY = first * fromY + second * y1 + third * y2 + fourth * y3;
          addLine(x, y, toX, toY);
          x = toX;
          y = toY;
        }
        index += 7;
      }
    }
  }
  // No `Move` follows the last shape, so it is closed here.
  if (close && (x !== startX || y !== startY)) addLine(x, y, startX, startY);
  return lines;
}
