import type { Size } from "../document/geometry";
import { type Outline, PEN_LENGTHS } from "../document/outline";
import type { Font } from "./Font";
import { layOutText } from "./layOutText";

/** Lengths are dots. */
interface TextPath {
  /** From the beginning of the baseline. */
  readonly path: Outline;
  readonly position: { readonly topLeft: Size };
  readonly size: Size;
  /** Where the tops of capitals are. */
  readonly capline: number;
}

/** Engines agree on hundredths of a dot. */
const round = (dots: number) => Math.round(dots * 100) / 100;

function drawText(text: string, font: Font, fontSize: number): Outline {
  const { letters } = layOutText(text, font);
  // An array that grows is copied again and again.
  const path = new Float64Array(letters.reduce((sum, { outline }) => sum + outline.length, 0));
  let to = 0;
  for (const { outline, x, y } of letters)
    for (let at = 0; at < outline.length;) {
      const pen = outline[at] ?? 0;
      path[to] = pen;
      to += 1;
      const end = at + 1 + (PEN_LENGTHS[pen] ?? 0);
      for (at += 1; at < end; at += 2) {
        path[to] = round(((outline[at] ?? 0) + x) * fontSize);
        path[to + 1] = round(((outline[at + 1] ?? 0) + y) * fontSize);
        to += 2;
      }
    }
  return path;
}

/** From the baseline to the top of the line, which is above it: a negative number. */
export const measureBaselineToTopDistance = (font: Font, fontSize: number): number => font.lineTop * fontSize;

export const measureText = (text: string, font: Font, fontSize: number): Size => ({
  x: layOutText(text, font).width * fontSize,
  y: (font.lineBottom - font.lineTop) * fontSize,
});

export const stringToPath = (text: string, font: Font, fontSize: number): TextPath => ({
  // The same outline as last time, so that its dots can be kept too.
  path: font.keepPath(`${fontSize} ${text}`, () => drawText(text, font, fontSize)),
  position: { topLeft: { x: 0, y: measureBaselineToTopDistance(font, fontSize) } },
  size: measureText(text, font, fontSize),
  capline: -font.capHeight * fontSize,
});
