/*
 * Turns the text items of a row into words with fonts and scales, and groups them into lines that
 * may wrap. The groups are either drawn at once or, if the text may wrap and the caller wants it
 * deferred, left in the label's cache as chunks. Without a default font nothing is drawn and an
 * error is returned.
 */
import { ZERO } from "../document/geometry";
import { ErrorType } from "../document/issues";
import { LabelCache } from "../document/LabelCache";
import { type TextItem, type TextRunRenderer, VerticalAlign } from "../document/results";
import { parseNumericAttribute } from "../document/xml";
import type { FontParams } from "../fonts/Font";
import { DEFAULT_FONT_KEY, FontStyle, FontWeight, getFont, hasDefaultFont } from "../fonts/fontCache";
import { renderScalableGroups } from "./renderScalableGroups";
import { type TextChunk, toTextChunks } from "./toTextChunks";
import { organizeWordsIntoGroups, type TextConstraints, type TextWord } from "./words";

/** Replaces tabs and foreign line ends, for which fonts would draw boxes. */
const toText = (value: unknown): string =>
  typeof value === "string" || typeof value === "number"
    ? String(value)
        .replaceAll("\t", " ")
        .replace(/\r\n?|[\v\f\u2028\u2029]/g, "\n")
    : "{missing value}";

/**
 * Makes one word of the whole text, which is split up later. The sizes are placeholders until the
 * solver measures the words, and an item without a font gives no word.
 */
function toWord({ item: { attributes }, data, location }: TextItem): readonly TextWord[] {
  const fontParams: FontParams = [
    String(attributes.font || DEFAULT_FONT_KEY),
    parseNumericAttribute(attributes["font-weight"]) || FontWeight.Normal,
    String(attributes["font-style"] || FontStyle.Normal),
  ];
  const font = getFont(...fontParams);
  if (!font) return [];
  return [
    {
      word: toText(data.value),
      size: ZERO,
      leadingSpaceWidth: 0,
      font,
      fontParams,
      wordScale: 1,
      maxFontSize: parseNumericAttribute(attributes["max-font-height"]),
      minFontSize: parseNumericAttribute(attributes["min-font-height"]),
      location,
    },
  ];
}

/**
 * Zero means that there is no limit, and NaN fails this comparison too.
 */
const isLimit = (height: number) => height > 0;

/** Texts that stand side by side, as one block as large as its box allows. */
export const renderText: TextRunRenderer = ({
  textItems,
  rowConstraints,
  containerLocation,
  rowTransforms,
  cache,
  deferTextRender,
}) => {
  if (!hasDefaultFont()) return { errors: [{ type: ErrorType.NoFontsLoaded }] };

  const words = textItems.flatMap(toWord);
  const smallest = words.map((word) => word.minFontSize).filter(isLimit);
  const largest = words.map((word) => word.maxFontSize).filter(isLimit);
  const minFontHeight = smallest.length > 0 ? Math.min(...smallest) : 1;
  // The row may override the vertical alignment, but not the font heights, which come from the
  // items.
  const constraints: TextConstraints = {
    vAlign: VerticalAlign.Center,
    ...rowConstraints,
    minFontHeight,
    maxFontHeight: largest.length > 0 ? Math.max(...largest) : undefined,
  };
  // Keeps the proportion of the smallest sizes while one base size is solved for all. Minimums of
  // 6 and 9 give the scales 1 and 1.5.
  const scaled = words.map((word) => ({
    ...word,
    wordScale: isLimit(word.minFontSize) ? word.minFontSize / minFontHeight : 1,
  }));
  const groups = organizeWordsIntoGroups(scaled, constraints.wrapWords);

  if (!deferTextRender || !constraints.wrapWords || groups.length === 0)
    return renderScalableGroups(groups, constraints, containerLocation, cache);
  const key = LabelCache.Keys.TextLayoutAndContent;
  // A label can have several deferred texts, so the chunks already there are carried over.
  cache.addLabelData(key, [
    ...cache.getLabelData<readonly TextChunk[]>(key, []),
    toTextChunks(groups, constraints, rowTransforms, containerLocation),
  ]);
  return {};
};
