/*
 * Describes a vertical panel as a column of blocks, each with its natural size in points and
 * either lines of words or a rule. Nothing is drawn or scaled here: createVerticalTable adds up
 * the sizes, finds one scale for the whole panel and then draws the blocks from top to bottom. A
 * size that is too small can therefore make texts run into each other, while one that is too large
 * can shrink the whole panel.
 */
import { addToRight, type Size, ZERO } from "../../document/geometry";
import { HorizontalAlign, VerticalAlign } from "../../document/results";
import type { Font } from "../../fonts/Font";
import { measureText } from "../../fonts/stringToPath";
import {
  DV_EXPLANATION,
  type Nutrient,
  NutrientRowType,
  type Nutrition,
  type Vitamin,
  VITAMIN_SEPARATOR,
} from "../facts";
import { abbreviateVitamin } from "../names";
import type { PanelFonts } from "../panelFonts";
import { getDailyValueText, getNutrientQuantityText, roundCalories } from "../rounding";
import { getServingSizeText, getServingsPerContainerText } from "../servings";
import { SMALLEST_TYPE } from "../warnings";

/** Points. */
export const VERTICAL_SCALARS = {
  text: {
    base: SMALLEST_TYPE,
    mainTitle: 18,
    servings: 10,
    caloriesTitle: 16,
    caloriesValue: 22,
    nutrients: 8,
  },
  lines: { border: 1.5, light: 1, medium: 3, heavy: 7 },
  padding: { outerEdge: 3, betweenLines: 2, betweenNameAndAmount: 4, indent: 8 },
} as const;

const { text, lines, padding } = VERTICAL_SCALARS;

type SeparatorKind = "light" | "medium" | "heavy";

/** All sizes are points. */
interface PanelWord {
  readonly word: string;
  readonly font: Font;
  readonly wordScale: number;
  /**
   * Room before the word, in points: an indent, or the gap that stands for a space.
   */
  readonly leadingSpaceWidth: number;
}

/**
 * A line, aligned within the whole block. The lines of a block lie over each other, such as a name at the left and a
 * percentage at the right.
 */
export interface PanelLine {
  readonly words: readonly PanelWord[];
  readonly hAlign: HorizontalAlign;
  readonly vAlign: VerticalAlign;
}

/**
 * Code that reads a block tells the two kinds apart by whether separator is there.
 */
export type Block = {
  /** Points, before the panel is scaled. */
  readonly size: Size;
} & (
  | { readonly content: readonly PanelLine[] }
  | { readonly separator: SeparatorKind; readonly margin: number }
);

const word = (words: string, wordScale: number, font: Font, leadingSpaceWidth = 0): PanelWord => ({
  word: words,
  font,
  wordScale,
  leadingSpaceWidth,
});

const line = (
  words: readonly PanelWord[],
  hAlign: HorizontalAlign = HorizontalAlign.Left,
  vAlign: VerticalAlign = VerticalAlign.Top,
): PanelLine => ({ words, hAlign, vAlign });

export const measureWords = (words: readonly PanelWord[]): Size =>
  words
    .map(({ word: characters, font, wordScale, leadingSpaceWidth }) => {
      const { x, y } = measureText(characters, font, wordScale);
      return { x: x + leadingSpaceWidth, y };
    })
    .reduce(addToRight, ZERO);

/**
 * The lines are drawn over each other but measured side by side, so a name of 60 points and a
 * percentage of 25 ask for 85 and don't overlap.
 */
const block = (...content: readonly PanelLine[]): Block => ({
  content,
  size: measureWords(content.flatMap(({ words }) => words)),
});

/**
 * The width is 0, so a rule doesn't widen the panel but takes the width that the texts need. A
 * heavy one is 2 + 7 + 2 = 11 points high.
 */
export const buildSeparatorBlock = (separator: SeparatorKind, margin = 0): Block => ({
  separator,
  margin,
  size: { x: 0, y: 2 * padding.betweenLines + lines[separator] },
});

/**
 * Sized by hand, since its first two lines are stacked and not side by side: the amount is at the
 * top and the title at the bottom, so their heights add up. The value is at the right, and its
 * width is added to the title's.
 */
function buildCaloriesBlock(calories: number, { bold }: PanelFonts): Block {
  const amount = [word("Amount per serving", text.base, bold)];
  const title = [word("Calories", text.caloriesTitle, bold)];
  const value = [word(String(roundCalories(calories)), text.caloriesValue, bold)];
  return {
    content: [
      line(amount),
      line(title, HorizontalAlign.Left, VerticalAlign.Bottom),
      line(value, HorizontalAlign.Right, VerticalAlign.Center),
    ],
    size: {
      x: measureWords(title).x + measureWords(value).x,
      y: measureWords(amount).y + measureWords(title).y,
    },
  };
}

export function buildHeaderBlocks(nutrition: Nutrition, fonts: PanelFonts): readonly Block[] {
  const { regular, bold } = fonts;
  const servings = getServingsPerContainerText(nutrition.servings, nutrition.servingsVaryPerContainer);
  const servingSize = getServingSizeText(nutrition.servingSize);
  return [
    block(line([word("Nutrition Facts", text.mainTitle, bold)], HorizontalAlign.Center)),
    buildSeparatorBlock("light"),
    block(line([word(servings, text.servings, regular)])),
    block(
      line([word("Serving size", text.servings, bold)]),
      line([word(servingSize, text.servings, bold, padding.betweenNameAndAmount)], HorizontalAlign.Right),
    ),
    buildSeparatorBlock("heavy"),
    buildCaloriesBlock(nutrition.calories, fonts),
    buildSeparatorBlock("medium"),
    block(line([word("% Daily Value *", text.base, bold)], HorizontalAlign.Right)),
  ];
}

/**
 * A daily value of 0 counts as set and is printed; only a missing or empty one leaves the
 * percentage out.
 */
const isSet = (value: unknown): boolean => value !== undefined && value !== null && value !== "";

function buildNutrientRow(nutrient: Nutrient, { regular, bold, italic }: PanelFonts): Block {
  const { name, rowType, dailyVal } = nutrient;
  const font = rowType === NutrientRowType.Header ? bold : regular;
  // A row type not listed here, or a missing one, gives no indent; ExtraIndented gives 2 * 8 = 16
  // points.
  const steps = { [NutrientRowType.NonHeader as string]: 1, [NutrientRowType.ExtraIndented as string]: 2 };
  const indent = (steps[rowType ?? ""] ?? 0) * padding.indent;
  const after = (words: string, wordFont: Font) =>
    word(words, text.nutrients, wordFont, padding.betweenNameAndAmount);
  // A name such as Trans Fat becomes an italic Trans, which carries the indent, and then Fat in
  // the font of the row.
  const names = name.includes("Trans")
    ? [word("Trans", text.nutrients, italic, indent), after(name.replace("Trans ", ""), font)]
    : [word(name === "Added Sugars" ? "Includes Added Sugars" : name, text.nutrients, font, indent)];
  return block(
    line([...names, after(getNutrientQuantityText(nutrient), regular)]),
    ...(isSet(dailyVal) ? [line([after(getDailyValueText(dailyVal), bold)], HorizontalAlign.Right)] : []),
  );
}

/**
 * Each row brings the rule above it. Over an ExtraIndented row the rule starts 16 points in, level
 * with the name.
 */
export const buildNutrientBlocks = (nutrients: readonly Nutrient[], fonts: PanelFonts): readonly Block[] =>
  nutrients.flatMap((nutrient) => [
    buildSeparatorBlock("light", nutrient.rowType === NutrientRowType.ExtraIndented ? 2 * padding.indent : 0),
    buildNutrientRow(nutrient, fonts),
  ]);

/** A vitamin's name and, where there is one, its amount. */
const buildVitaminWords = (
  { name, quantity, unit }: Vitamin,
  font: Font,
  leadingSpaceWidth = 0,
): readonly PanelWord[] => [
  word(name, text.nutrients, font, leadingSpaceWidth),
  ...(Number.parseFloat(String(quantity))
    ? [word(`${quantity}${unit ?? ""}`, text.nutrients, font, padding.betweenNameAndAmount)]
    : []),
];

const buildPercentWord = ({ dailyVal }: Vitamin, font: Font): PanelWord =>
  word(getDailyValueText(dailyVal), text.nutrients, font, padding.betweenNameAndAmount);

const buildSingleVitaminRow = (vitamin: Vitamin, { regular }: PanelFonts): Block =>
  block(
    line(buildVitaminWords(vitamin, regular)),
    line([buildPercentWord(vitamin, regular)], HorizontalAlign.Right),
  );

/**
 * Puts two vitamins in one line, with shortened names to save width. The percentage is taken from
 * the vitamin as it came, not from the abbreviated one.
 */
function buildDoubleVitaminRow([first, second]: readonly Vitamin[], { regular }: PanelFonts): Block {
  const buildWords = (vitamin: Vitamin | undefined, leadingSpaceWidth = 0) =>
    vitamin
      ? [
          ...buildVitaminWords(abbreviateVitamin(vitamin), regular, leadingSpaceWidth),
          buildPercentWord(vitamin, regular),
        ]
      : [];
  const left = buildWords(first);
  // The last of an odd number stands at the left without a bullet.
  if (!second) return block(line(left));
  const bullet = [word(VITAMIN_SEPARATOR, text.nutrients, regular, padding.betweenNameAndAmount)];
  const right = buildWords(second, padding.betweenNameAndAmount);
  // Sides of 70 and 50 points with a bullet of 3 ask for 3 + 2 * 70 = 143.
  const sizes = [left, right, bullet].map(measureWords);
  const [leftSize = ZERO, rightSize = ZERO, bulletSize = ZERO] = sizes;
  return {
    content: [line(left), line(bullet, HorizontalAlign.Center), line(right, HorizontalAlign.Right)],
    size: {
      // The bullet stands in the middle, so both sides need the room of the longer one.
      x: bulletSize.x + 2 * Math.max(leftSize.x, rightSize.x),
      y: Math.max(...sizes.map(({ y }) => y)),
    },
  };
}

export function buildVitaminBlocks(
  vitamins: readonly Vitamin[],
  fonts: PanelFonts,
  condenseVitamins: boolean,
): readonly Block[] {
  // Five vitamins start rows at 0, 2 and 4; slice stops at the end of the list, so the last row
  // gets just one.
  const rows = condenseVitamins
    ? vitamins.flatMap((_, at) =>
        at % 2 === 0 ? [buildDoubleVitaminRow(vitamins.slice(at, at + 2), fonts)] : [],
      )
    : vitamins.map((vitamin) => buildSingleVitaminRow(vitamin, fonts));
  // Rules go only between the rows, since the caller puts its own above and below.
  return rows.flatMap((row, at) => (at === 0 ? [row] : [buildSeparatorBlock("light"), row]));
}

const GOLDEN_RATIO = (1 + Math.sqrt(5)) / 2;

/** This text may break its lines, and has the shape of a golden rectangle until it is known how wide the panel is. */
export function buildDvExplanationBlock({ regular }: PanelFonts): Block {
  const words = [word(`* ${DV_EXPLANATION}`, text.base, regular)];
  const { x, y } = measureWords(words);
  // Keeps the area of the unbroken line: 400 by 6 points is 2400, which gives a height of about
  // 38.5 and a width of about 62.3. With its unbroken width, the text could decide the width of
  // the whole panel and make everything else small.
  const height = Math.sqrt((x * y) / GOLDEN_RATIO);
  return { content: [line(words)], size: { x: height * GOLDEN_RATIO, y: height } };
}
