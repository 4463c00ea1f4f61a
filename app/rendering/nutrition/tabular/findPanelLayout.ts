/*
 * Finds the resolution at which a tabular panel fills its box, by reckoning its size from text
 * widths and line counts without a browser. The footnote is tried at the right and below, each
 * with its own search, and the place that allows the larger type wins. The sums stand for what
 * generateTabularStyles sets, so a gap, rule or type size changed there has to change here too.
 */
import { fitsInto, type Size } from "../../document/geometry";
import type { Font } from "../../fonts/Font";
import { measureText } from "../../fonts/stringToPath";
import { DV_EXPLANATION, type Nutrient, type Nutrition } from "../facts";
import { abbreviateNutrients } from "../names";
import type { PanelFonts } from "../panelFonts";
import { getNutrientQuantityText, roundCalories } from "../rounding";
import { getServingSizeText, getServingsPerContainerText } from "../servings";
import { fontSizeToPixelsForPrinter } from "../sizes";
import { createHorizontalVitaminList, getIndent, getPercentText, writeName } from "./createHorizontalTable";
import { splitNutrientsEqually } from "./splitNutrientsEqually";
import { getTypeSizes, INDENTS, LINE_HEIGHT } from "./typeSizes";
import type { TabularVariant } from "./variants";

// Points.
/** The gap between the parts of a panel, and before the percentages. */
const GAP = 6;
/** The width of the frame and its padding, on both sides together. */
const EDGES = 10;

/** Allows for lines that aren't full, since they break between words. */
const LINE_LOSS = 1.15;

/** The room that a panel needs, in dots. */
function measurePanel(
  nutrition: Nutrition,
  variant: TabularVariant,
  { regular, bold }: PanelFonts,
  dpi: number,
  isFootnoteBelow: boolean,
): Size {
  const dotsOf = (points: number | string) => fontSizeToPixelsForPrinter(Number(points), dpi);
  const widthOf = (words: string, font: Font, points: string) => measureText(words, font, dotsOf(points)).x;
  const heightOf = (...lines: readonly string[]) =>
    lines.reduce((sum, points) => sum + dotsOf(points) * LINE_HEIGHT, 0);
  const { title, text, small, calories, caloriesValue } = getTypeSizes(variant);
  const gap = dotsOf(GAP);

  const servings = getServingsPerContainerText(nutrition.servings, nutrition.servingsVaryPerContainer);
  // The widest line decides the width. Calories shares its line with the value, so those two are
  // added with a gap between.
  const declaration = {
    x: Math.max(
      widthOf("Nutrition Facts", bold, title),
      widthOf(servings, regular, text),
      widthOf(getServingSizeText(nutrition.servingSize), bold, text),
      widthOf("Calories", bold, calories) +
        gap +
        widthOf(String(roundCalories(nutrition.calories)), bold, caloriesValue),
    ),
    y: heightOf(title, text, text, text, calories, text) + 2 * dotsOf(1),
  };

  const nutrients = variant.hasFullWording ? nutrition.nutrients : abbreviateNutrients(nutrition.nutrients);
  const rowWidth = (nutrient: Nutrient) => {
    const indent = getIndent(nutrient, variant);
    return (
      (indent ? dotsOf(INDENTS[indent]) : 0) +
      widthOf(writeName(nutrient.name), indent ? regular : bold, text) +
      widthOf(` ${getNutrientQuantityText(nutrient)}`, regular, text) +
      gap +
      widthOf(getPercentText(nutrient), bold, text)
    );
  };
  const heading = widthOf("Amount/serving % Daily Value*", regular, small) + gap;
  // Both tables get the width of the widest row, because the style sheet divides the room equally.
  // A row of 200 dots and a gap of 20 need 420.
  const tables = 2 * Math.max(heading, ...nutrients.map(rowWidth)) + gap;
  const rows = Math.max(...splitNutrientsEqually(nutrients).map((half) => half.length));
  // Words of 250 dots in a width of 100 count as 3 lines: 2.5 times 1.15 is 2.875, rounded up.
  const heightOfLines = (words: string, width: number, points: string) =>
    Math.ceil((widthOf(words, regular, points) / width) * LINE_LOSS) * heightOf(points);
  const facts = {
    x: tables,
    y:
      heightOf(small) +
      2 * dotsOf(3) +
      rows * (heightOf(text) + dotsOf(1 / 4)) +
      heightOfLines(createHorizontalVitaminList(nutrition.vitamins, variant), tables, text),
  };

  const [width, height] = [declaration.x + gap + facts.x, Math.max(declaration.y, facts.y)];
  const edges = dotsOf(EDGES);
  const footnote = `*${DV_EXPLANATION}`;
  // Without full wording no footnote is measured, so both places give the same size.
  if (!variant.hasFullWording) return { x: width + edges, y: height + edges };
  // At the right the footnote is one inch wide, which is dpi dots, as .dvBlurb has it.
  return isFootnoteBelow
    ? { x: width + edges, y: height + gap + heightOfLines(footnote, width, small) + edges }
    : {
        x: width + gap + dpi + edges,
        y: Math.max(height, heightOfLines(footnote, dpi, small)) + edges,
      };
}

const STEP = 0.98;
const SMALLEST = 10;

export interface PanelLayout {
  /** The resolution at which the type sizes fill the box: less than the printer's where they have to be smaller. */
  readonly dpi: number;
  /** The footnote is below the tables, and not at the right. */
  readonly isFootnoteBelow: boolean;
}

/** Makes a panel as large as its box allows. */
export function findPanelLayout(
  nutrition: Nutrition,
  variant: TabularVariant,
  fonts: PanelFonts,
  box: Size,
  printerDpi: number,
): PanelLayout {
  const [beside, below] = [false, true].map((isFootnoteBelow) => {
    const measure = (dpi: number) => measurePanel(nutrition, variant, fonts, dpi, isFootnoteBelow);
    const needed = measure(printerDpi);
    // At 300 dpi, a need of 1600 by 400 in a box of 1200 by 600 starts at 225, as the width is the
    // tighter side. A box with room to spare starts above the printer's resolution.
    let dpi = printerDpi * Math.min(box.x / needed.x, box.y / needed.y);
    // The first guess assumes that the panel shrinks evenly, so it is measured again at each step.
    // The search stops at 10 even if the panel still doesn't fit, so that it ends for a tiny box.
    while (dpi > SMALLEST && !fitsInto(measure(dpi), box)) dpi *= STEP;
    return { dpi, isFootnoteBelow };
  }) as [PanelLayout, PanelLayout];
  // On a tie the footnote stays at the right.
  return below.dpi > beside.dpi ? below : beside;
}
