import { addBelow, scaleSize, type Size, ZERO } from "../document/geometry";
import { measureText } from "../fonts/stringToPath";
import { splitAtLetters } from "./splitAtLetters";
import type { TextConstraints, TextWord, WordGroup } from "./words";

interface SolvedText {
  /** Dots, for words with the scale 1. */
  readonly baseFontSize: number;
  readonly lines: readonly WordGroup[];
  readonly everythingFits: boolean;
  readonly diagnostics: {
    /** The room that the text needs, in dots. */
    readonly outerBounds: Size;
  };
}

/** A line that may be broken between its words, or not. */
interface Paragraph {
  readonly words: readonly TextWord[];
  readonly canWrap: boolean;
}

interface BrokenParagraph {
  readonly lineBreaks: readonly number[];
  readonly size: Size;
}

/** In dots. Nothing smaller can be seen. */
const SMALLEST_TEXT = 1;
/** After so many halvings the best line breaks don't change any more. */
const TRIES = 20;

function measure({ words, canWrap }: WordGroup, measureWord: typeof measureText): Paragraph {
  const parts = canWrap ? words.flatMap(splitAtLetters) : words;
  return {
    canWrap,
    words: parts.map((word, at) => ({
      ...word,
      size: measureWord(word.word, word.font, word.wordScale),
      leadingSpaceWidth: at === 0 || word.isContinuation ? 0 : word.font.spaceWidth * word.wordScale,
    })),
  };
}

function breakLines({ words, canWrap }: Paragraph, longest: number): BrokenParagraph {
  const lineBreaks: number[] = [];
  let size = ZERO;
  let line = ZERO;
  for (const [at, word] of words.entries()) {
    const width = line.x + word.leadingSpaceWidth + word.size.x;
    if (canWrap && at > 0 && width > longest) {
      lineBreaks.push(at - 1);
      size = addBelow(size, line);
      line = word.size;
    } else line = { x: width, y: Math.max(line.y, word.size.y) };
  }
  return { lineBreaks, size: addBelow(size, line) };
}

/** Finds the largest type at which the groups, one below the other, fit into the box. */
export function solveForMaxFontScalar(
  groups: readonly WordGroup[],
  constraints: Pick<TextConstraints, "width" | "height" | "minFontHeight" | "maxFontHeight">,
  measureWord = measureText,
): SolvedText {
  const { width, height, minFontHeight, maxFontHeight = Infinity } = constraints;
  const paragraphs = groups.map((group) => measure(group, measureWord));

  const breakAll = (longest: number) => {
    const broken = paragraphs.map((paragraph) => breakLines(paragraph, longest));
    const size = broken.map((paragraph) => paragraph.size).reduce(addBelow, ZERO);
    return { broken, size, widest: width / size.x, highest: height / size.y };
  };
  const fontSizeOf = ({ size, widest, highest }: ReturnType<typeof breakAll>) =>
    size.x > 0 ? Math.max(0, Math.min(widest, highest)) : minFontHeight;

  // Shorter lines leave room for larger letters, until there are too many of them.
  let best = breakAll(Infinity);
  let [tooShort, tooLong] = [0, best.size.x];
  for (let tries = 0; tries < TRIES && paragraphs.some(({ canWrap }) => canWrap); tries += 1) {
    const longest = (tooShort + tooLong) / 2;
    const next = breakAll(longest);
    if (fontSizeOf(next) > fontSizeOf(best)) best = next;
    if (next.highest < next.widest) tooShort = longest;
    else tooLong = longest;
  }

  const ownLimits = paragraphs
    .flatMap(({ words }) => words)
    .filter((word) => word.maxFontSize > 0)
    .map((word) => word.maxFontSize / word.wordScale);
  const largest = Math.min(maxFontHeight, ...ownLimits);
  const fitting = fontSizeOf(best);
  // Small texts need fewer lines than were tried.
  if (fitting > largest) best = breakAll(width / largest);
  const baseFontSize = Math.min(fitting, largest);

  const { broken, size } = best;
  return {
    baseFontSize,
    lines: paragraphs.map(({ words, canWrap }, at) => {
      const { lineBreaks = [], size: natural = ZERO } = broken[at] ?? {};
      return { words, canWrap, lineBreaks, size: scaleSize(natural, baseFontSize) };
    }),
    everythingFits: baseFontSize >= SMALLEST_TEXT || size.x === 0,
    diagnostics: { outerBounds: scaleSize(size, Math.max(baseFontSize, minFontHeight)) },
  };
}
