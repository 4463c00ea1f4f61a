import type { Stroke } from "../../platform/drawing";

const MARGIN = 8;

/** Fits what was drawn into a frame, in the middle and with its proportions. */
export function signatureScaler(
  strokes: readonly Stroke[],
  width: number,
  height: number,
): readonly Stroke[] {
  const points = strokes.flat();
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  const [across, down] = [Math.max(...xs) - left, Math.max(...ys) - top];
  const fitting = Math.min((width - 2 * MARGIN) / across, (height - 2 * MARGIN) / down);
  // A dot stays a dot.
  const scale = Number.isFinite(fitting) ? fitting : 1;
  const place = (value: number, start: number, length: number, room: number) =>
    Math.round(((value - start) * scale + (room - length * scale) / 2) * 10) / 10;
  return strokes.map((stroke) =>
    stroke.map(([x, y]) => [place(x, left, across, width), place(y, top, down, height)]),
  );
}

/** The strokes of a stored signature. None for a text that holds no such. */
export function readSignature(text: string | null | undefined): readonly Stroke[] {
  try {
    const stored: unknown = JSON.parse(text ?? "[]");
    return Array.isArray(stored) && stored.every(isStroke) ? stored : [];
  } catch {
    return [];
  }
}

const isStroke = (stroke: unknown): stroke is Stroke =>
  Array.isArray(stroke) && stroke.every((point) => Array.isArray(point) && point.every(Number.isFinite));
