/*
 * Builds the tabular panel as a tree of HTML elements: a declaration with servings and calories,
 * two nutrient tables side by side, a line of vitamins and, in some variants, a footnote. Two
 * flags of the variant steer it separately. hasFullWording decides on long names, the heading of
 * the percentages and the footnote, while isCondensed decides on class names, the rules, small
 * letters and the form of the vitamins.
 */
import { isNullOrWhitespace } from "../../../core/text/text";
import { element, type XmlElement, type XmlNode } from "../../document/xml";
import {
  DV_EXPLANATION,
  type Nutrient,
  NutrientRowType,
  type Nutrition,
  skipDailyValueNutrients,
  type Vitamin,
  VITAMIN_SEPARATOR,
} from "../facts";
import { abbreviateNutrients } from "../names";
import { getDailyValueText, getNutrientQuantityText, roundCalories } from "../rounding";
import { getServingSizeText, getServingsPerContainerText } from "../servings";
import { splitNutrientsEqually } from "./splitNutrientsEqually";
import type { Indent, TabularVariant } from "./variants";

/**
 * An empty class name leaves the attribute out, and a text is wrapped as a single child.
 */
const tag = (
  name: string,
  className: string,
  children: string | readonly XmlNode[] = [],
  attributes: XmlElement["attributes"] = {},
): XmlElement =>
  element(
    name,
    { ...(className && { class: className }), ...attributes },
    typeof children === "string" ? [children] : children,
  );
const div = (className: string, children: string | readonly XmlNode[]) => tag("div", className, children);
const span = (className: string, children: string | readonly XmlNode[]) => tag("span", className, children);
const row = (...cells: readonly XmlElement[]) => tag("tr", "", cells);
/**
 * Spans two columns, because the row of calories has one cell for its title and one for its value.
 */
const wideCell = (className: string, children?: string | readonly XmlNode[]) =>
  tag("td", className, children, { colspan: 2 });
/**
 * One element stands in two places of the declaration, so it must not be changed.
 */
const lineBreak = element("br");

const createDeclaration = (nutrition: Nutrition): XmlElement => {
  const { servings, servingsVaryPerContainer, servingSize, calories } = nutrition;
  return tag("table", "", [
    row(wideCell("mainTitle lightRule", "Nutrition Facts")),
    row(wideCell("perContainer", getServingsPerContainerText(servings, servingsVaryPerContainer))),
    row(
      wideCell("servingSizeCell lightRule", [
        span("servingSize", "Serving size"),
        lineBreak,
        getServingSizeText(servingSize),
      ]),
    ),
    row(
      tag("td", "", [
        span("caloriesTitle", "Calories"),
        lineBreak,
        span("caloriesPerServingTitle", "per serving"),
      ]),
      tag("td", "caloriesValue", String(roundCalories(calories))),
    ),
  ]);
};

/**
 * Short names such as "Incl.Added Sugars" pass through unchanged, so this works before and after
 * shortening.
 */
export const writeName = (name: string): string => (name === "Added Sugars" ? "Includes Added Sugars" : name);

const createName = (name: string): readonly XmlNode[] =>
  name === "Trans Fat" ? [element("i", {}, ["Trans"]), " Fat"] : [writeName(name)];

/** The indentation of a nutrient. Main nutrients have none, but bold names. */
export function getIndent({ rowType }: Nutrient, { deepIndent }: TabularVariant): Indent | undefined {
  if (rowType === NutrientRowType.NonHeader) return "singleIndent";
  return rowType === NutrientRowType.ExtraIndented ? deepIndent : undefined;
}

/** The percentage of a daily value. Empty for nutrients for which the law allows none. */
export const getPercentText = ({ name, dailyVal }: Nutrient): string =>
  dailyVal === undefined || dailyVal === null || skipDailyValueNutrients.includes(name)
    ? ""
    : getDailyValueText(dailyVal);

function createNutrientRow(nutrient: Nutrient, variant: TabularVariant): XmlElement {
  const text = getNutrientQuantityText(nutrient);
  // Condensed tables make the whole amount small, so "8G" is written "8g".
  const amount = ` ${variant.isCondensed ? text.toLowerCase() : text}`;
  const name = createName(nutrient.name);
  const indent = getIndent(nutrient, variant);
  // A nutrient without an indent is laid out as a main one, with its name in a span apart from the
  // amount. The span of the percentage is written even when it is empty.
  return tag("tr", "nutrientRow", [
    tag("td", "", [
      indent
        ? span(`l ${indent}`, [...name, amount])
        : span("l", [span("sectionHeader", name), span("", amount)]),
      span(variant.isCondensed ? "r percentDailyValueCell" : "r", getPercentText(nutrient)),
    ]),
  ]);
}

const createNutrientTable = (nutrients: readonly Nutrient[], variant: TabularVariant): XmlElement => {
  // The same row is placed above and below the nutrients.
  const rule = row(wideCell(variant.isCondensed ? "heavyRule" : "medRule"));
  return tag("table", "nutrientTable", [
    row(
      tag("th", "", [
        span("l", "Amount/serving"),
        span("r", variant.hasFullWording ? "% Daily Value*" : "% DV"),
      ]),
    ),
    rule,
    ...nutrients.map((nutrient) => createNutrientRow(nutrient, variant)),
    rule,
  ]);
};

const createVitaminText = ({ name, quantity, unit, dailyVal }: Vitamin, isCondensed: boolean): string => {
  // The condensed form rounds the daily value and writes 0% where none is given.
  if (isCondensed) return `${name} ${getDailyValueText(dailyVal)}`;
  // The full form shows quantity and percentage as they were entered, without rounding, and leaves
  // out what is blank: "Vitamin D 2mcg 10%".
  const amount = isNullOrWhitespace(quantity) ? "" : ` ${quantity}${unit ?? ""}`;
  return `${name}${amount}${isNullOrWhitespace(dailyVal) ? "" : ` ${dailyVal}%`}`;
};

export const createHorizontalVitaminList = (
  vitamins: readonly Vitamin[],
  { isCondensed }: TabularVariant,
): string =>
  vitamins.map((vitamin) => createVitaminText(vitamin, isCondensed)).join(` ${VITAMIN_SEPARATOR} `);

/** The facts side by side, as HTML. */
export function createHorizontalTable(nutrition: Nutrition, variant: TabularVariant): XmlElement {
  const { hasFullWording, isCondensed } = variant;
  // Cholesterol keeps its long name here, as the second argument is left out.
  const nutrients = hasFullWording ? nutrition.nutrients : abbreviateNutrients(nutrition.nutrients);
  const section = (className: string) => (isCondensed ? className : `${className} horizontalSection`);
  // Names are shortened before the split. A half can be empty, and its table then still has the
  // heading and both rules.
  const tables = splitNutrientsEqually(nutrients).map((half) => createNutrientTable(half, variant));
  // The vitamins sit below both tables in the same section, while the footnote is a section of its
  // own.
  return div("root", [
    div(section("declaration"), [createDeclaration(nutrition)]),
    div(section("nutrientTableSection"), [
      div("sideBySideTables", tables),
      div("", createHorizontalVitaminList(nutrition.vitamins, variant)),
    ]),
    ...(hasFullWording ? [div(section("dvBlurb"), `*${DV_EXPLANATION}`)] : []),
  ]);
}
