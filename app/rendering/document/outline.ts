/**
 * The outline of a shape as numbers: 0 x y moves the pen, 1 x y draws a line, 2 x1 y1 x y a quadratic curve, 3 x1 y1 x2 y2 x y a
 * cubic one, 4 closes. Its text is only written when somebody reads it, which takes longer than drawing it.
 */
export type Outline = readonly number[];

export const Pen = { Move: 0, Line: 1, Quadratic: 2, Cubic: 3, Close: 4 } as const;

export interface Letter {
  readonly outline: Outline;
  readonly x: number;
  readonly y: number;
}

/** The shape of a text. Outlines of letters are the same objects in every text, so that each is filled only once. */
export interface Lettering {
  /** At the type size 1, each from its own place on the baseline. */
  readonly letters: readonly Letter[];
  /** Dots. */
  readonly fontSize: number;
  /** Those that no font has. They are drawn as boxes. */
  readonly missing?: readonly string[];
}

const PEN_LETTERS = ["M", "L", "Q", "C", "Z"];
/** How many numbers follow each pen. */
const PEN_LENGTHS: readonly number[] = [2, 2, 4, 6, 0];

/** Hundredths of a dot are more than anybody sees. */
const round = (dots: number) => Math.round(dots * 100) / 100;

export function toPathText(outline: Outline): string {
  let text = "";
  for (let at = 0; at < outline.length;) {
    const pen = outline[at] ?? Pen.Close;
    const end = at + 1 + (PEN_LENGTHS[pen] ?? 0);
    text += `${PEN_LETTERS[pen]}${outline
      .slice(at + 1, end)
      .map(round)
      .join(" ")}`;
    at = end;
  }
  return text;
}

/** Makes one shape of a text. */
export const joinLetters = ({ letters, fontSize }: Lettering): Outline =>
  letters.flatMap(({ outline, x, y }) => {
    const moved = [...outline];
    for (let at = 0; at < moved.length;) {
      const end = at + 1 + (PEN_LENGTHS[moved[at] ?? Pen.Close] ?? 0);
      for (at += 1; at < end; at += 2) {
        moved[at] = ((moved[at] ?? 0) + x) * fontSize;
        moved[at + 1] = ((moved[at + 1] ?? 0) + y) * fontSize;
      }
    }
    return moved;
  });
