/*
 * Sets the nutrition facts as one running paragraph, fitted to the box of an item. Servings,
 * calories, nutrients and vitamins become phrases of text and font, the phrases become words, and
 * the words are grouped and given the box less its padding. The result is either drawn at once or
 * left in the label cache as a chunk, depending on deferTextRender. The fonts have to be loaded
 * beforehand: without them an error comes back and nothing is laid out.
 */
import { ErrorType } from "../../document/issues";
import { LabelCache } from "../../document/LabelCache";
import {
  HorizontalAlign,
  type ItemProperties,
  type ItemRenderResult,
  VerticalAlign,
} from "../../document/results";
import { toTransformText, translate } from "../../document/transforms";
import { element } from "../../document/xml";
import { renderScalableGroups } from "../../text/renderScalableGroups";
import { type TextChunk, toTextChunks } from "../../text/toTextChunks";
import { organizeWordsIntoGroups } from "../../text/words";
import type { Nutrition } from "../facts";
import { getPanelFonts } from "../panelFonts";
import { roundCalories } from "../rounding";
import { getServingSizeText, getServingsPerContainerText } from "../servings";
import { fontSizeToPixelsForPrinter } from "../sizes";
import { consolidateWarnings, SMALLEST_TYPE } from "../warnings";
import { snapOriginToNearestFullPixel } from "./snapOrigin";
import { createNutrientsAndVitaminsList, type Phrase, toTextWord } from "./words";

/** Points between the text and the edges of its box. */
const PADDING = 2;
/** The size of the title, compared with the other words. */
const TITLE_SCALE = 4 / 3;

/** The facts as one paragraph, as large as its box allows. A small one has no larger title. */
export function createLinearDisplay(
  nutrition: Nutrition,
  isSmall: boolean,
  properties: ItemProperties,
): ItemRenderResult {
  const { width, height, dpi, location, invertColors, rowTransforms, cache, deferTextRender } = properties;
  const fonts = getPanelFonts();
  if (!fonts) return { errors: [{ type: ErrorType.NoFontsLoaded, details: { location } }] };

  const { regular, bold } = fonts;
  const { servings, servingsVaryPerContainer, servingSize, calories, nutrients, vitamins } = nutrition;
  const facts: readonly Phrase[] = [
    [getServingsPerContainerText(servings, servingsVaryPerContainer, true), regular],
    ["Serv. size:", bold],
    [`${getServingSizeText(servingSize)},`, bold],
    ["Amount per serving:", regular],
    [`Calories ${roundCalories(calories)},`, bold],
    ...createNutrientsAndVitaminsList(nutrients, vitamins, fonts),
  ];
  // One floor serves both the words and the font height in the constraints, in dots of this
  // printer.
  const smallest = fontSizeToPixelsForPrinter(SMALLEST_TYPE, dpi);
  const words = [
    toTextWord(["Nutrition Facts", bold], isSmall ? 1 : TITLE_SCALE, smallest, location),
    ...facts.map((phrase) => toTextWord(phrase, 1, smallest, location)),
  ];
  const groups = organizeWordsIntoGroups(words, true);
  // At 203 dpi 2 points are 5.64 dots and become 6, so the text gets 12 dots less in width and in
  // height.
  const padding = fontSizeToPixelsForPrinter(PADDING, dpi);
  const origin = snapOriginToNearestFullPixel({ x: padding, y: padding }, rowTransforms);
  const constraints = {
    width: width - 2 * padding,
    height: height - 2 * padding,
    hAlign: HorizontalAlign.Left,
    vAlign: VerticalAlign.Top,
    wrapWords: true,
    minFontHeight: smallest,
    invertColors,
  };
  const place = translate(origin.x, origin.y);
  // The chunk carries the transforms of the row as well as its own place, while the drawn item
  // below gets the place alone. It goes into a new list behind the chunks already stored, and the
  // empty result means that neither an item nor warnings come from here.
  if (deferTextRender) {
    const key = LabelCache.Keys.TextLayoutAndContent;
    const chunk = toTextChunks(groups, constraints, [...rowTransforms, place], location);
    cache.addLabelData(key, [...cache.getLabelData<readonly TextChunk[]>(key, []), chunk]);
    return {};
  }
  const { item, warnings = [] } = renderScalableGroups(groups, constraints, location);
  // Where no item was drawn, the warnings are still returned.
  return {
    item: item && element("g", { transform: toTransformText([place]) }, [item]),
    warnings: consolidateWarnings(warnings, location),
  };
}
