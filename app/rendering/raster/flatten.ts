import { type Outline, Pen } from "../document/outline";
import type { Matrix } from "./matrix";

/** Dots by which a line may leave its curve. */
const TOLERANCE = 0.1;

/** Called for each straight piece, in dots. Every shape comes back to where it began. */
export type AddLine = (x1: number, y1: number, x2: number, y2: number) => void;

const countPieces = (bend: number): number => Math.max(1, Math.ceil(Math.sqrt(bend / TOLERANCE)));

/** Cuts an outline into straight lines. `close` ends shapes that the outline leaves open, as a fill needs it. */
export function flatten(outline: Outline, [a, b, c, d, e, f]: Matrix, addLine: AddLine, close = true): void {
  let startX = 0;
  let startY = 0;
  let x = 0;
  let y = 0;
  const lineTo = (toX: number, toY: number) => {
    addLine(x, y, toX, toY);
    x = toX;
    y = toY;
  };
  const finish = () => {
    if (x !== startX || y !== startY) lineTo(startX, startY);
  };
  const at = (index: number) => outline[index] ?? 0;
  const xAt = (index: number) => a * at(index) + c * at(index + 1) + e;
  const yAt = (index: number) => b * at(index) + d * at(index + 1) + f;

  for (let index = 0; index < outline.length;) {
    const pen = at(index);
    index += 1;
    if (pen === Pen.Move) {
      if (close) finish();
      x = startX = xAt(index);
      y = startY = yAt(index);
      index += 2;
    } else if (pen === Pen.Line) {
      lineTo(xAt(index), yAt(index));
      index += 2;
    } else if (pen === Pen.Quadratic) {
      const [fromX, fromY] = [x, y];
      const [midX, midY, endX, endY] = [xAt(index), yAt(index), xAt(index + 2), yAt(index + 2)];
      const bendX = fromX - 2 * midX + endX;
      const bendY = fromY - 2 * midY + endY;
      const pieces = countPieces(Math.sqrt(bendX * bendX + bendY * bendY) / 4);
      for (let piece = 1; piece <= pieces; piece += 1) {
        const t = piece / pieces;
        const rest = 1 - t;
        lineTo(
          rest * rest * fromX + 2 * rest * t * midX + t * t * endX,
          rest * rest * fromY + 2 * rest * t * midY + t * t * endY,
        );
      }
      index += 4;
    } else if (pen === Pen.Cubic) {
      const [fromX, fromY] = [x, y];
      const [x1, y1, x2, y2] = [xAt(index), yAt(index), xAt(index + 2), yAt(index + 2)];
      const [endX, endY] = [xAt(index + 4), yAt(index + 4)];
      const bend = Math.max(
        Math.abs(fromX - 2 * x1 + x2) + Math.abs(fromY - 2 * y1 + y2),
        Math.abs(x1 - 2 * x2 + endX) + Math.abs(y1 - 2 * y2 + endY),
      );
      const pieces = countPieces(0.75 * bend);
      for (let piece = 1; piece <= pieces; piece += 1) {
        const t = piece / pieces;
        const rest = 1 - t;
        const [first, second, third, fourth] = [
          rest * rest * rest,
          3 * rest * rest * t,
          3 * rest * t * t,
          t * t * t,
        ];
        lineTo(
          first * fromX + second * x1 + third * x2 + fourth * endX,
          first * fromY + second * y1 + third * y2 + fourth * endY,
        );
      }
      index += 6;
    } else finish();
  }
  if (close) finish();
}
