import { addToRight, type Size, ZERO } from "../document/geometry";
import type { ItemLocation } from "../document/issues";
import type { HorizontalAlign, VerticalAlign } from "../document/results";
import type { Font, FontParams } from "../fonts/Font";

/** Sizes and widths are those at the type size 1, with the scale of the word. */
export interface TextWord {
  /** One word, or several that are drawn as one. */
  readonly word: string;
  readonly size: Size;
  /** None for the first of a line. */
  readonly leadingSpaceWidth: number;
  /** The word continues the one before it, without a space between them. */
  readonly isContinuation?: boolean;
  readonly font: Font;
  readonly fontParams: FontParams;
  /** The size of the word, compared with the others. */
  readonly wordScale: number;
  /** Limits of its own item, in dots; 0 for none. */
  readonly maxFontSize: number;
  readonly minFontSize: number;
  readonly location: ItemLocation;
}

/** Words that begin on a new line. */
export interface WordGroup {
  readonly words: readonly TextWord[];
  readonly canWrap: boolean;
  /** The last word of each line but the final one. */
  readonly lineBreaks: readonly number[];
  /** Dots. */
  readonly size: Size;
}

/** Lengths are dots. */
export interface TextConstraints {
  readonly width: number;
  readonly height: number;
  readonly hAlign: HorizontalAlign;
  readonly vAlign: VerticalAlign;
  readonly wrapWords: boolean;
  readonly minFontHeight: number;
  readonly maxFontHeight?: number;
  readonly invertColors: boolean;
  readonly minFontHandling?: string;
}

/** Splits the texts of items at their line feeds, and into words where lines may break. */
export function organizeWordsIntoGroups(items: readonly TextWord[], canWrap: boolean): readonly WordGroup[] {
  const groups: TextWord[][] = [];
  let previous: TextWord | undefined;
  for (const item of items) {
    const beginsLine = item.word.startsWith("\n") || previous?.word.endsWith("\n");
    const parts = item.word.split("\n").filter((part) => part !== "");
    for (const [at, part] of parts.entries()) {
      let group = groups.at(-1);
      if (!group || at > 0 || beginsLine) groups.push((group = []));
      const last = group.at(-1);
      if (canWrap) {
        const words = part.split(/\s/).filter((word) => word !== "");
        group.push(...words.map((word) => ({ ...item, word })));
      } else if (
        last &&
        at === 0 &&
        item.font === previous?.font &&
        item.minFontSize === previous.minFontSize
      )
        group.splice(-1, 1, { ...last, word: `${last.word} ${part}` });
      else group.push({ ...item, word: part });
    }
    previous = item;
  }
  return groups.map((words) => ({ words, canWrap, lineBreaks: [], size: ZERO }));
}

/** Joins words to the text that people wrote, with plain spaces and without line feeds. */
export const joinWords = (words: readonly Pick<TextWord, "word" | "isContinuation">[]): string =>
  words.map(({ word, isContinuation }, at) => (at === 0 || isContinuation ? word : ` ${word}`)).join("");

const areWordsSimilar = (a: TextWord, b: TextWord): boolean =>
  a.font === b.font && a.wordScale === b.wordScale;

/** Joins neighbouring words with the same look, so that they are drawn as one. */
export function combineSimilarWords(words: readonly TextWord[]): readonly TextWord[] {
  const combined: TextWord[] = [];
  for (const word of words) {
    const last = combined.at(-1);
    if (last && areWordsSimilar(last, word))
      combined.splice(-1, 1, {
        ...last,
        word: joinWords([last, word]),
        size: addToRight(last.size, { x: word.leadingSpaceWidth + word.size.x, y: word.size.y }),
      });
    else combined.push(word);
  }
  return combined;
}
