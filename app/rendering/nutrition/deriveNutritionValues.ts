import { round } from "../../core/expression";
import type { ItemSettings } from "../document/template";
import type { Deriver } from "../values/Deriver";
import { toText } from "../values/texts";
import { NutrientRowType, type Nutrient, type Nutrition, NutritionFactsFormat, type Vitamin } from "./facts";
import { joinThousands, toPlainFigure } from "./rounding";

/** The formats as templates name them. */
export const GlyphorNutritionFormat = {
  Linear: "Small Label",
  LinearOld: "Old Small Label",
  Tabular: "Tabular Label",
  TabularCondensed: "Condensed Tabular Label",
  TabularMicroCondensed: "Micro Condensed Tabular Label",
  TabularSmall: "Small Tabular Label",
  Vertical: "New Label",
  VerticalOld: "Old Label",
} as const;

const FORMATS: Readonly<Record<string, NutritionFactsFormat>> = {
  [GlyphorNutritionFormat.Linear]: NutritionFactsFormat.Linear,
  [GlyphorNutritionFormat.LinearOld]: NutritionFactsFormat.LinearSmall,
  [GlyphorNutritionFormat.Tabular]: NutritionFactsFormat.Tabular,
  [GlyphorNutritionFormat.TabularCondensed]: NutritionFactsFormat.TabularCondensed,
  [GlyphorNutritionFormat.TabularMicroCondensed]: NutritionFactsFormat.TabularMicroCondensed,
  [GlyphorNutritionFormat.TabularSmall]: NutritionFactsFormat.TabularSmall,
  [GlyphorNutritionFormat.Vertical]: NutritionFactsFormat.Vertical,
  [GlyphorNutritionFormat.VerticalOld]: NutritionFactsFormat.Vertical,
};

/** The value of an item with nutrition facts. */
export interface NutritionValue {
  readonly nutrition: Nutrition;
  /** A `NutritionFactsFormat`, or the name of a format that nobody here knows. */
  readonly format: string;
  /** Two vitamins in one line. */
  readonly condenseVitamins: boolean;
  readonly useCondensedFont: boolean;
}

const HEADERS: readonly string[] = ["Total Fat", "Cholesterol", "Sodium", "Total Carbohydrates", "Protein"];

const getRowType = (name: string): NutrientRowType => {
  if (name === "Added Sugars") return NutrientRowType.ExtraIndented;
  return HEADERS.includes(name) ? NutrientRowType.Header : NutrientRowType.NonHeader;
};

/** No panel has room for the endless decimals that formulas may give. */
const MOST_PLACES = 3;

function tidyFigure(text: string): string {
  const figure = toPlainFigure(text);
  const value = Number(figure);
  return figure === "" || Number.isNaN(value) ? figure : String(round(value, MOST_PLACES));
}

const list = (value: unknown): readonly ItemSettings[] => (Array.isArray(value) ? value : []);

/**
 * Every setting may be a formula, for example over the variables of the product. A nutrient without an amount is left out, a
 * vitamin without an amount and a percentage, and the whole panel without calories: a 0 would claim something.
 */
export const deriveNutritionValues: Deriver = (_document, id, { template }, renderContext) => {
  const settings = template[id] ?? {};
  const read = (value: unknown): string => toText(renderContext.tryEvaluate(value, joinThousands)) ?? "";
  const readFigure = (value: unknown): string => tidyFigure(read(value));
  const calories = Number.parseFloat(readFigure(settings.calories));
  if (Number.isNaN(calories)) return {};

  const nutrients = list(settings.nutrients).flatMap((entry): readonly Nutrient[] => {
    const [name, quantity] = [read(entry.name), Number.parseFloat(readFigure(entry.quantity))];
    if (Number.isNaN(quantity)) return [];
    const rowType = read(entry.rowType) || getRowType(name);
    const dailyVal = readFigure(entry.dailyVal) || undefined;
    return [{ name, quantity, unit: read(entry.unit), dailyVal, rowType }];
  });
  const vitamins = list(settings.vitamins).flatMap((entry): readonly Vitamin[] => {
    const quantity = readFigure(entry.quantity) || undefined;
    const dailyVal = readFigure(entry.dailyVal) || undefined;
    if (!quantity && !dailyVal) return [];
    return [{ name: read(entry.name), quantity, unit: read(entry.unit) || undefined, dailyVal }];
  });
  const format = read(settings.format);
  const value: NutritionValue = {
    nutrition: {
      servings: readFigure(settings.servings),
      servingsVaryPerContainer: settings.servingsVaryPerContainer === true,
      servingSize: read(settings.servingSize),
      calories,
      nutrients,
      vitamins,
    },
    format: FORMATS[format] ?? format,
    condenseVitamins: settings.condenseVitamins === true,
    useCondensedFont: settings.useCondensedFont === true,
  };
  return { value };
};
