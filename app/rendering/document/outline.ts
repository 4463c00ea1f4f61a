/**
 * The outline of a shape as numbers: 0 x y moves the pen, 1 x y draws a line, 2 x1 y1 x y a quadratic curve, 3 x1 y1 x2 y2 x y a
 * cubic one, 4 closes. Its text is only written when somebody reads it, which takes longer than drawing it. Those of texts are
 * long, and come in arrays of a fixed length.
 */
export type Outline = readonly number[] | Float64Array;

export const Pen = { Move: 0, Line: 1, Quadratic: 2, Cubic: 3, Close: 4 } as const;

const LETTERS = ["M", "L", "Q", "C", "Z"];
/** How many numbers follow each. */
export const PEN_LENGTHS: readonly number[] = [2, 2, 4, 6, 0];

export function toPathText(outline: Outline): string {
  let text = "";
  for (let at = 0; at < outline.length;) {
    const pen = outline[at] ?? Pen.Close;
    const end = at + 1 + (PEN_LENGTHS[pen] ?? 0);
    text += `${LETTERS[pen]}${outline.slice(at + 1, end).join(" ")}`;
    at = end;
  }
  return text;
}
