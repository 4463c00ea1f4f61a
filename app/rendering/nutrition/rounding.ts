/*
 * Writes amounts, calories and daily values with the roundings that the panels use. The name of a
 * nutrient selects its rule from a table, and the rule gives a number or a text such as "<5". The
 * steps themselves go through roundToNearestMultiple, which servings.ts uses too, as it does the
 * helper that reads typed figures.
 */
import { toPlainAmount } from "../../core/numbers/numberText";
import type { Nutrient } from "./facts";

/** As in "1,300". Elsewhere that may be 1.3, but these panels are those of the United States. */
const THOUSANDS = /^[1-9]\d{0,2}(?:,\d{3})+(?!\d)/;

/**
 * Three digits have to follow each comma: "1,300" becomes "1300", but "1,5" is left alone.
 */
export const joinThousands = (typed: string): string =>
  typed.replace(THOUSANDS, (number) => number.replaceAll(",", ""));

/**
 * Trimmed first, because the pattern for thousands matches at the start alone.
 */
export const toPlainFigure = (typed: string): string => toPlainAmount(joinThousands(typed.trim()));

/** Removes what binary fractions add far behind the point: it would turn halves down. */
const clean = (value: number): number => Number(value.toPrecision(15));

/** Halves go up. */
export const roundToNearestMultiple = (value: number, step: number): number =>
  clean(Math.round(clean(value / step)) * step);

type Rounded = number | string;
type Round = (quantity: number) => Rounded;

function roundFat(quantity: number): number {
  if (quantity < 0.5) return 0;
  // Halves up to 5, whole numbers above: 2.25 gives 2.5 and 5.5 gives 6.
  return roundToNearestMultiple(quantity, quantity <= 5 ? 0.5 : 1);
}

function roundCholesterol(quantity: number): Rounded {
  if (quantity < 2) return 0;
  // From 2 to below 5 the result is a text, which is why Rounded allows both types.
  return quantity < 5 ? "<5" : roundToNearestMultiple(quantity, 5);
}

function roundSodium(quantity: number): number {
  if (quantity < 5) return 0;
  return roundToNearestMultiple(quantity, quantity <= 140 ? 5 : 10);
}

function roundCarbohydratesFiberSugarsAndProtein(quantity: number): Rounded {
  if (quantity < 0.5) return 0;
  return quantity < 1 ? "<1" : roundToNearestMultiple(quantity, 1);
}

export function roundCalories(calories: number): number {
  if (calories < 5) return 0;
  return roundToNearestMultiple(calories, calories <= 50 ? 5 : 10);
}

/**
 * Long and short names are both listed, because some callers shorten them before asking. A name
 * missing here is no error: its quantity is printed unrounded.
 */
const ROUNDED: readonly (readonly [Round, readonly string[]])[] = [
  [roundFat, ["Total Fat", "Saturated Fat", "Sat. Fat", "Trans Fat"]],
  [roundCholesterol, ["Cholesterol", "Cholest."]],
  [roundSodium, ["Sodium"]],
  [
    roundCarbohydratesFiberSugarsAndProtein,
    [
      "Total Carbohydrates",
      "Total Carb.",
      "Dietary Fiber",
      "Fiber",
      "Total Sugars",
      "Added Sugars",
      "Incl.Added Sugars",
      "Includes Added Sugars",
      "Protein",
    ],
  ],
];

type Amount = Pick<Nutrient, "quantity" | "unit" | "name">;

/** "2.5g". Nutrients without a rule keep every decimal that they have. */
function formatNutrientValueForFdaCompliance({ quantity, unit, name }: Amount): string {
  const round = ROUNDED.find(([, names]) => names.includes(name))?.[0];
  return `${round ? round(quantity) : quantity}${unit}`;
}

export const getNutrientQuantityText = (nutrient: Amount, suffix = ""): string =>
  formatNutrientValueForFdaCompliance(nutrient) + suffix;

/** A percentage of what a day needs. */
function roundVitaminDV(dailyVal: Nutrient["dailyVal"]): Rounded {
  // Takes 12 from "12%". Undefined, null and words give NaN, which the next line treats like 0.
  const value = Number.parseFloat(String(dailyVal));
  if (!value) return "0";
  if (value < 1) return "<1";
  // 9 is 4.5 steps of 2 and gives 10; 12.5 gives 15 and 55 gives 60.
  return roundToNearestMultiple(value, value <= 10 ? 2 : value <= 50 ? 5 : 10);
}

const formatNutrientDailyValueForFdaCompliance = (dailyVal: Nutrient["dailyVal"]): string =>
  String(roundVitaminDV(dailyVal));

export const getDailyValueText = (dailyVal: Nutrient["dailyVal"]): string =>
  `${formatNutrientDailyValueForFdaCompliance(dailyVal)}%`;
