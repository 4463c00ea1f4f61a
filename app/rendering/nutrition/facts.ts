import { enumOf } from "../../core/records/enumOf";

export const NutritionFactsFormat = enumOf(
  "Vertical",
  "Tabular",
  "TabularCondensed",
  "TabularMicroCondensed",
  "TabularSmall",
  "Linear",
  "LinearSmall",
);
export type NutritionFactsFormat = keyof typeof NutritionFactsFormat;

/** A main nutrient, one under it, and one under that. */
export const NutrientRowType = enumOf("Header", "NonHeader", "ExtraIndented");
export type NutrientRowType = keyof typeof NutrientRowType;

export interface Nutrient {
  readonly name: string;
  readonly quantity: number;
  /** The unit, written directly behind the amount. */
  readonly unit: string;
  /** Percent of what a day needs. */
  readonly dailyVal?: number | string | null;
  readonly rowType?: string;
}

export interface Vitamin {
  readonly name: string;
  readonly quantity?: number | string | null;
  readonly unit?: string | null;
  readonly dailyVal?: number | string | null;
}

/** Everything for one serving. */
export interface Nutrition {
  /** In one container. */
  readonly servings: number | string;
  readonly servingsVaryPerContainer: boolean;
  /** The size of a serving as it was typed: "1 cup (228g)". */
  readonly servingSize: string;
  readonly calories: number;
  readonly nutrients: readonly Nutrient[];
  readonly vitamins: readonly Vitamin[];
}

// The law of the United States gives these panels their words: they are English in every language.

export const DV_EXPLANATION =
  "The % Daily Value (DV) tells you how much a nutrient in a serving of food contributes to a daily diet. 2,000 calories a day is used for general nutrition advice.";
export const VITAMIN_SEPARATOR = "•";
/** Nutrients for which the law allows no daily value. */
export const skipDailyValueNutrients: readonly string[] = ["Protein", "Total Sugars", "Trans Fat"];
