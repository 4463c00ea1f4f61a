/*
 * Turns nutrients and vitamins into the phrases of the linear paragraph, punctuation included.
 * Names are shortened first; then a nutrient gives one phrase, or two where its name or part of it
 * has another font, and a vitamin gives one. A phrase gets the scale, smallest size and location
 * that the fitting functions read in a separate step, toTextWord.
 */
import { ZERO } from "../../document/geometry";
import type { ItemLocation } from "../../document/issues";
import type { Font } from "../../fonts/Font";
import type { TextWord } from "../../text/words";
import { type Nutrient, NutrientRowType, type Vitamin } from "../facts";
import { abbreviateNutrients, abbreviateVitamins } from "../names";
import type { PanelFonts } from "../panelFonts";
import { getDailyValueText, getNutrientQuantityText } from "../rounding";

/** A piece of the paragraph in one font. */
export type Phrase = readonly [text: string, font: Font];

/** One nutrient of the paragraph: "Total Fat 8g (10% DV),". */
function createNutrientWord(nutrient: Nutrient, { regular, bold, italic }: PanelFonts): readonly Phrase[] {
  const { name, dailyVal, rowType } = nutrient;
  const amount = getNutrientQuantityText(nutrient);
  // A daily value of 0 is still written, as (0% DV); a missing one leaves both texts empty.
  const percent = dailyVal === undefined || dailyVal === null ? "" : `${getDailyValueText(dailyVal)} DV`;
  const suffix = percent && ` (${percent})`;
  switch (name) {
    case "Trans Fat":
      return [
        ["Trans", italic],
        [`Fat ${amount},`, regular],
      ];
    // The added sugars follow in brackets.
    case "Total Sugars":
      // No comma and no percentage here: the bracket of the next case brings the comma, as in
      // "Total Sugars 12g (Incl. 10g Added Sugars, 20% DV),".
      return [[`${name} ${amount}`, regular]];
    // This is the name after shortening, so it has to match the table in names.ts.
    case "Incl.Added Sugars":
      return [[`(Incl. ${amount} Added Sugars${percent && `, ${percent}`}),`, regular]];
    case "Protein":
      return [
        [name, bold],
        [`${amount},`, regular],
      ];
    default:
      return rowType === NutrientRowType.Header
        ? [
            [name, bold],
            [`${amount}${suffix},`, regular],
          ]
        : [[`${name} ${amount}${suffix},`, regular]];
  }
}

const createVitaminWord = ({ name, dailyVal }: Vitamin, font: Font): Phrase => [
  `${name} (${getDailyValueText(dailyVal)} DV),`,
  font,
];

/** All nutrients and vitamins in one sentence. */
export function createNutrientsAndVitaminsList(
  nutrients: readonly Nutrient[],
  vitamins: readonly Vitamin[],
  fonts: PanelFonts,
): readonly Phrase[] {
  const words = abbreviateVitamins(vitamins).map((vitamin) => createVitaminWord(vitamin, fonts.regular));
  // The comma of the last vitamin becomes the full stop of the sentence.
  return [
    ...abbreviateNutrients(nutrients, true).flatMap((nutrient) => createNutrientWord(nutrient, fonts)),
    ...words.map(([text, font], at): Phrase => [
      at === words.length - 1 ? text.replace(",", ".") : text,
      font,
    ]),
  ];
}

/** Converts a phrase for the functions that fit texts. */
export const toTextWord = (
  [word, font]: Phrase,
  wordScale: number,
  minFontSize: number,
  location: ItemLocation,
): TextWord => ({
  word,
  font,
  fontParams: font.params,
  wordScale,
  minFontSize,
  maxFontSize: 0,
  leadingSpaceWidth: 0,
  size: ZERO,
  location,
});
