/*
 * Reads servings as people type them and writes them rounded for a panel. A serving size is taken
 * apart into its main measure and those in brackets; each is brought to plain figures, parted into
 * amount and unit, turned into a decimal and rounded by the rule of its unit. Cups and spoons come
 * back as fractions, ounces and metric units as decimals. Servings per container are rounded
 * separately. Input that can't be read gives empty text, not an error.
 */
import { roundToNearestMultiple, toPlainFigure } from "./rounding";

interface Fraction {
  readonly value: number;
  readonly text: string;
  /**
   * Entries without a part can't be switched off; the others go with the flag of that name.
   */
  readonly part?: "eighths" | "quarters";
}

/** The fractions to which amounts are rounded. If two are equally near, the first one is used. */
const FRACTIONS: readonly Fraction[] = [
  { value: 0, text: "0" },
  { value: 1, text: "1" },
  { value: 0.125, text: "1/8", part: "eighths" },
  { value: 0.25, text: "1/4", part: "quarters" },
  { value: 0.333333, text: "1/3" },
  { value: 0.5, text: "1/2" },
  { value: 0.666667, text: "2/3" },
  { value: 0.75, text: "3/4", part: "quarters" },
  { value: 0.875, text: "7/8", part: "eighths" },
];

/** "1 1/2" for 1.5. Thirds and halves are always there. */
function decimalToFraction(value: number, eighths = true, quarters = true): string {
  const allowed = { eighths, quarters };
  const whole = Math.floor(value);
  const distance = (fraction: Fraction) => Math.abs(value - whole - fraction.value);
  // The strict comparison keeps the earlier entry on a tie. Without eighths 0.875 is as near to 1
  // as to 3/4, and 1 wins since it comes first in the list.
  const nearest = FRACTIONS.filter(({ part }) => !part || allowed[part]).reduce((best, fraction) =>
    distance(fraction) < distance(best) ? fraction : best,
  );
  // A remainder near 1 is carried into the whole number, so 0.9 tablespoons become 1.
  if (nearest.value === 0 || nearest.value === 1) return String(whole + nearest.value);
  return whole === 0 ? nearest.text : `${whole} ${nearest.text}`;
}

const roundCups = (value: number): string => decimalToFraction(value, false);
const roundTablespoons = (value: number): string => decimalToFraction(value, false, false);
const roundTeaspoons = (value: number): string => decimalToFraction(value);
const roundOunces = (value: number): string => String(roundToNearestMultiple(value, 0.5));
/**
 * 30.6 gives 31, 3.3 gives 3.5 and 1.15 gives 1.2.
 */
const roundMetricValues = (value: number): string =>
  String(roundToNearestMultiple(value, value >= 5 ? 1 : value >= 2 ? 0.5 : 0.1));

const matchesAny = (text: string, candidates: readonly string[]): boolean =>
  candidates.includes(text.trim().toLowerCase());

const OUNCES = ["ounce", "ounces"];

const ROUNDED: readonly (readonly [(value: number) => string, readonly string[]])[] = [
  [roundCups, ["cup", "cups"]],
  [roundTablespoons, ["tbsp", "tbs", "tbl", "tablespoon", "tablespoons"]],
  [roundTeaspoons, ["tsp", "teaspoon", "teaspoons"]],
  [roundOunces, ["oz", ...OUNCES]],
  [roundMetricValues, ["g", "gram", "grams", "ml", "milliliter", "milliliters"]],
];

function roundValueBasedOnUnit(value: number, unit: string): string {
  // Units without a rule keep their amount as it is.
  const round = ROUNDED.find(([, units]) => matchesAny(unit, units))?.[0] ?? String;
  return round(value);
}

const formatUnit = (unit: string): string => (matchesAny(unit, OUNCES) ? "oz" : unit.trim());

/** 1.5 for "1 1/2". */
function convertFractionToDecimal(text: string): number {
  if (!text.includes("/")) return Number.parseFloat(text);
  // Spaces around the slash go first, so that "1 1 / 2" splits into a whole number and a fraction.
  const amount = text.trim().replace(/\s*\/\s*/, "/");
  const pieces = amount.split(/\s+/);
  const [whole, fraction = ""] = pieces.length === 2 ? pieces : ["0", amount];
  const [numerator = "", denominator = ""] = fraction.split("/");
  // "1/0" gives Infinity here, which formatServingSizeAndUnit turns into empty text.
  return Number.parseFloat(whole ?? "") + Number.parseFloat(numerator) / Number.parseFloat(denominator);
}

/** "1 1/2" for "1½", as people type it. */
const spellFractions = (text: string): string =>
  text.replace(/[¼½¾⅐-⅞]/g, (sign) => ` ${sign.normalize("NFKD").replace("⁄", "/")}`).trim();

/** Writes an amount with its unit. Empty if one of them is missing. */
function formatServingSizeAndUnit(text: string, spaced = true): string {
  const typed = toPlainFigure(spellFractions(text));
  // Text without a leading figure counts as one, so "serving" becomes "1 serving". The unit ends
  // at the first bracket, which leaves the other measures out.
  const [, amount = "", unit = ""] =
    /^([\d./\s]*)([^(]*)/.exec(/^\.?\d/.test(typed) ? typed : `1 ${typed}`) ?? [];
  const value = convertFractionToDecimal(amount);
  if (!unit.trim() || !Number.isFinite(value)) return "";
  return `${roundValueBasedOnUnit(value, unit)}${spaced ? " " : ""}${formatUnit(unit)}`;
}

/** Rounded as each unit asks for, also in the other measures behind it: "2/3 cup (55g)". */
export function getServingSizeText(servingSize: string): string {
  // Measures in brackets are written without a space before the unit, and those that come out
  // empty are dropped.
  const others = [...servingSize.matchAll(/\(([^)]*)\)/g)]
    .map(([, other = ""]) => formatServingSizeAndUnit(other, false))
    .filter(Boolean);
  const main = formatServingSizeAndUnit(servingSize);
  return others.length > 0 ? `${main} (${others.join(") (")})` : main;
}

const roundServings = (count: number): number => {
  if (count === 0) return 0;
  if (count < 1) return 1;
  return roundToNearestMultiple(count, count >= 2 && count < 5 ? 0.5 : 1);
};

/** "About 2.5 servings per container". */
export function getServingsPerContainerText(
  servings: number | string,
  varies = false,
  compact = false,
): string {
  if (varies) return "Servings vary per container";
  const count = Number.parseFloat(String(servings));
  if (Number.isNaN(count)) return "";
  const shown = roundServings(count);
  // 2.5 is exact, as the rounding leaves it alone; 2.3 is shown as 2.5 and 8.5 as 9, both with
  // "About".
  const isExact = Number.isInteger(count) || (count >= 2 && count < 5 && shown === count);
  const about = isExact ? "" : "About ";
  return compact
    ? `Servings: ${about}${shown},`
    : `${about}${shown} serving${shown === 1 ? "" : "s"} per container`;
}
