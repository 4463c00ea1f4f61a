/*
 * Draws groups of words as one block of SVG paths. A layout comes from the label's cache if it
 * still suits the text and box, otherwise the solver finds the font size and line breaks and the
 * result is cached. Either way the lines are then drawn one below the other and the block is
 * aligned in the box. Warnings are part of the layout, so a cached one reports them again.
 */
import { fastHash } from "../../core/text/hash";
import { addBelow, addToRight, alignIn, fitsInto, scaleSize, type Size, ZERO } from "../document/geometry";
import type { Issue, ItemLocation } from "../document/issues";
import { LabelCache } from "../document/LabelCache";
import type { ItemRenderResult } from "../document/results";
import { toTransformText, translate } from "../document/transforms";
import { element, textPath, type XmlElement } from "../document/xml";
import { getFont } from "../fonts/fontCache";
import { measureBaselineToTopDistance, measureText, stringToPath } from "../fonts/stringToPath";
import { generateTextSizeWarnings } from "./generateTextSizeWarnings";
import { solveForMaxFontScalar } from "./solveForMaxFontScalar";
import { combineSimilarWords, joinWords, type TextConstraints, type TextWord, type WordGroup } from "./words";

/**
 * The size of a line is in dots, but the sizes and spaces of its words are for a base font size of
 * 1.
 */
type Line = Pick<WordGroup, "size"> & {
  readonly words: readonly Pick<
    TextWord,
    "word" | "size" | "leadingSpaceWidth" | "isContinuation" | "wordScale" | "font" | "fontParams"
  >[];
};

interface TextLayout {
  readonly lines: readonly Line[];
  readonly blockSize: Size;
  readonly baseFontSize: number;
  readonly warnings: readonly Issue[];
}

/**
 * Leaves out the font, which can't be written as JSON. Its parameters are enough to look it up
 * again.
 */
type CachedLine = Omit<Line, "words"> & { readonly words: readonly Omit<Line["words"][number], "font">[] };
type CachedLayout = Omit<TextLayout, "lines"> & {
  readonly lines: readonly CachedLine[];
  readonly digest: number;
};

/** Lays out the words of a line, with one path for each word. */
export function layOutLine(
  { words, size }: Line,
  baseFontSize: number,
  { width, hAlign, invertColors }: Pick<TextConstraints, "width" | "hAlign" | "invertColors">,
  origin: Size = ZERO,
): readonly XmlElement[] {
  const [first, ...others] = words;
  if (!first) return [];
  // The word with the largest scale sets the baseline for the whole line. Among equals the last
  // one wins.
  const largest = others.reduce((a, b) => (b.wordScale >= a.wordScale ? b : a), first);
  const baseline = -measureBaselineToTopDistance(largest.font, largest.wordScale * baseFontSize);
  let { x: cursor } = alignIn({ x: width, y: size.y }, size, hAlign);
  return words.map(({ word, font, wordScale, leadingSpaceWidth }) => {
    const drawn = stringToPath(word, font, baseFontSize * wordScale);
    // Moves the path so that its left edge, not its origin, follows the space. With the cursor at
    // 50, a space of 5 and a left edge at 2, x is 53 and the edge lands at 55.
    const x = cursor + leadingSpaceWidth * baseFontSize - drawn.position.topLeft.x;
    cursor = x + drawn.size.x;
    return textPath(drawn.path, {
      fill: invertColors ? "white" : "black",
      transform: toTransformText([translate(origin.x + x, origin.y + baseline)]),
    });
  });
}

/** One group for each line that is drawn. */
function toSingleLines({ words, lineBreaks }: WordGroup, baseFontSize: number): readonly Line[] {
  // A line break is the index of the last word in its line. Five words with the breaks 1 and 3
  // start lines at 0, 2 and 4, and the last slice runs to the end.
  const starts = [0, ...lineBreaks.map((last) => last + 1)];
  return starts.map((start, at) => {
    const [first, ...others] = combineSimilarWords(words.slice(start, starts[at + 1]));
    // The space before the first word goes, or wrapped lines would be indented. This has to happen
    // before the line is measured.
    const line = first ? [{ ...first, leadingSpaceWidth: 0 }, ...others] : [];
    const size = line
      .map((word) => ({ x: word.leadingSpaceWidth + word.size.x, y: word.size.y }))
      .reduce(addToRight, ZERO);
    return { words: line, size: scaleSize(size, baseFontSize) };
  });
}

/** Joins the words of all lines, to compare texts whatever their line breaks. */
const joinLines = (lines: readonly { readonly words: Parameters<typeof joinWords>[0] }[]): string =>
  joinWords(lines.flatMap(({ words }) => words));

/**
 * Returns a cached layout only if its block fits into the box and its text is the same. A box that
 * has grown keeps the former letter size. The joined texts are compared because cached words are
 * already combined and split into lines, unlike those in the groups.
 */
function findLayout(
  groups: readonly WordGroup[],
  { width, height }: TextConstraints,
  location: ItemLocation,
  cache: LabelCache,
): TextLayout | undefined {
  const cached = cache.getRowData(location, LabelCache.Keys.TextWrapping) as CachedLayout | undefined;
  if (!cached || !fitsInto(cached.blockSize, { x: width, y: height })) return undefined;
  const text = joinLines(groups);
  if (cached.digest !== fastHash(text)) return undefined;
  // Compares the words too, since different texts such as "Ab" and "BC" can have the same digest.
  if (joinLines(cached.lines) !== text) return undefined;
  const withFont = (word: CachedLine["words"][number]): readonly Line["words"][number][] => {
    const font = getFont(...word.fontParams);
    return font ? [{ ...word, font }] : [];
  };
  return { ...cached, lines: cached.lines.map((line) => ({ ...line, words: line.words.flatMap(withFont) })) };
}

/** Words as large as their box allows, line by line. */
export function fitText(
  groups: readonly WordGroup[],
  constraints: TextConstraints,
  location: ItemLocation,
  measureWord = measureText,
): TextLayout {
  const {
    baseFontSize,
    lines: solved,
    everythingFits,
    diagnostics,
  } = solveForMaxFontScalar(groups, constraints, measureWord);
  const lines = solved.flatMap((group) => toSingleLines(group, baseFontSize));
  // The block is measured from the lines as drawn. The size in the warnings comes from the solver
  // instead, which scales it by no less than minFontHeight, so it can be larger than the block.
  return {
    lines,
    blockSize: lines.map(({ size }) => size).reduce(addBelow, ZERO),
    baseFontSize,
    warnings: generateTextSizeWarnings({
      baseFontSize,
      constraints,
      containerLocation: location,
      containerSize: { x: constraints.width, y: constraints.height },
      contentSize: diagnostics.outerBounds,
      everythingFits,
      words: solved.flatMap(({ words }) => words),
    }),
  };
}

/**
 * Stores plain data only, so that a layout is still usable after the cache was saved as JSON and
 * read again.
 */
function keepLayout({ lines, ...layout }: TextLayout, location: ItemLocation, cache: LabelCache): void {
  const kept: CachedLayout = {
    ...layout,
    lines: lines.map(({ words, size }) => ({
      size,
      words: words.map(({ word, size: wordSize, leadingSpaceWidth, isContinuation, wordScale, font }) => ({
        word,
        size: wordSize,
        leadingSpaceWidth,
        isContinuation,
        wordScale,
        fontParams: font.params,
      })),
    })),
    digest: fastHash(joinLines(lines)),
  };
  cache.addRowData(location, LabelCache.Keys.TextWrapping, kept);
}

/** Draws words as large as their box allows. Without a cache they are fitted each time. */
export function renderScalableGroups(
  groups: readonly WordGroup[],
  constraints: TextConstraints,
  location: ItemLocation,
  cache = new LabelCache(),
): ItemRenderResult {
  const known = findLayout(groups, constraints, location, cache);
  const layout = known ?? fitText(groups, constraints, location);
  if (!known) keepLayout(layout, location, cache);

  const { lines, blockSize, baseFontSize, warnings } = layout;
  const { width, height, hAlign, vAlign } = constraints;
  // Aligns the whole block in the box. Lines are aligned within the block below, against its width
  // and not that of the box. In a box 1000 wide, a block of 200 at the right moves by 800 and a
  // line of 50 in it by another 150.
  const place = alignIn({ x: width, y: height }, blockSize, hAlign, vAlign);
  let top = 0;
  const drawn = lines.flatMap((line) => {
    const origin = { x: 0, y: top };
    top += line.size.y;
    return layOutLine(line, baseFontSize, { ...constraints, width: blockSize.x }, origin);
  });
  return {
    item: element("g", { transform: toTransformText([translate(place.x, place.y)]) }, drawn),
    warnings,
    cacheStats: { cacheHits: known ? 1 : 0, cacheViableItems: 1 },
  };
}
