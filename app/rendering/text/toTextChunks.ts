/*
 * Flattens groups of words into one list for a canvas that fits text by itself. The borders
 * between groups survive only as line feeds, and the scales of the words become relative to the
 * smallest one. The constraints pass through, except that width and height become the bounds and
 * the font heights become font sizes.
 */
import type { ItemLocation } from "../document/issues";
import type { HorizontalAlign, VerticalAlign } from "../document/results";
import type { TransformOperation } from "../document/transforms";
import type { FontParams } from "../fonts/Font";
import type { TextConstraints, WordGroup } from "./words";

/** A text that is left to a canvas which fits and draws text by itself. Lengths are dots. */
export interface TextChunk {
  readonly boundsSize: { readonly width: number; readonly height: number };
  readonly rowTransforms: readonly TransformOperation[];
  readonly hAlign: HorizontalAlign;
  readonly vAlign: VerticalAlign;
  readonly minFontSize: number;
  readonly maxFontSize?: number;
  readonly minFontHandling?: string;
  readonly containerLocation: ItemLocation;
  readonly words: readonly {
    /** With a line feed where a line ends. */
    readonly characters: string;
    readonly fontParams: FontParams;
    /** 1 for the smallest. */
    readonly scale: number;
    readonly location: ItemLocation;
  }[];
  readonly wrapWords: boolean;
  readonly invertColors: boolean;
}

export function toTextChunks(
  groups: readonly WordGroup[],
  constraints: TextConstraints,
  rowTransforms: readonly TransformOperation[],
  containerLocation: ItemLocation,
): TextChunk {
  const { width, height, minFontHeight, maxFontHeight, ...others } = constraints;
  // Scales of 0.5 and 1 are handed on as 1 and 2. Without words this is Infinity, but then nothing
  // is divided by it.
  const smallest = Math.min(...groups.flatMap(({ words }) => words.map(({ wordScale }) => wordScale)));
  // Words a and b in one group and c in the next become "a", "b\n" and "c".
  return {
    ...others,
    boundsSize: { width, height },
    rowTransforms,
    minFontSize: minFontHeight,
    maxFontSize: maxFontHeight,
    containerLocation,
    words: groups.flatMap(({ words }, group) =>
      words.map(({ word, fontParams, wordScale, location }, at) => ({
        characters: at === words.length - 1 && group < groups.length - 1 ? `${word}\n` : word,
        fontParams,
        scale: wordScale / smallest,
        location,
      })),
    ),
  };
}
