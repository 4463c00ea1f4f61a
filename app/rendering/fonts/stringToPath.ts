import type { Size } from "../document/geometry";
import type { Lettering } from "../document/outline";
import type { Font } from "./Font";
import { layOutText } from "./layOutText";

/** Lengths are dots. */
interface TextPath {
  /** The outline of the text, from the beginning of its baseline. */
  readonly path: Lettering;
  readonly position: { readonly topLeft: Size };
  readonly size: Size;
  /** The height of the tops of capitals. */
  readonly capline: number;
}

/** From the baseline to the top of the line, which is above it: a negative number. */
export const measureBaselineToTopDistance = (font: Font, fontSize: number): number => font.lineTop * fontSize;

export const measureText = (text: string, font: Font, fontSize: number): Size => ({
  x: layOutText(text, font).width * fontSize,
  y: (font.lineBottom - font.lineTop) * fontSize,
});

export const stringToPath = (text: string, font: Font, fontSize: number): TextPath => {
  const { letters, missing } = layOutText(text, font);
  return {
    path: { letters, fontSize, missing },
    position: { topLeft: { x: 0, y: measureBaselineToTopDistance(font, fontSize) } },
    size: measureText(text, font, fontSize),
    capline: -font.capHeight * fontSize,
  };
};
