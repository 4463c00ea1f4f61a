/*
 * Gives nutrients and vitamins their short names on copies, leaving the given objects unchanged;
 * names without a short form pass through.
 */
import type { Nutrient, Vitamin } from "./facts";

const SHORT_NAMES: Readonly<Record<string, string>> = {
  "Saturated Fat": "Sat. Fat",
  "Total Carbohydrates": "Total Carb.",
  "Dietary Fiber": "Fiber",
  "Added Sugars": "Incl.Added Sugars",
};

export const abbreviateNutrients = (
  nutrients: readonly Nutrient[],
  cholesterolToo = false,
): readonly Nutrient[] => {
  // A new map for each call keeps the optional Cholesterol entry out of later calls.
  const names = new Map(Object.entries(SHORT_NAMES));
  if (cholesterolToo) names.set("Cholesterol", "Cholest.");
  return nutrients.map((nutrient) => ({ ...nutrient, name: names.get(nutrient.name) ?? nutrient.name }));
};

/**
 * The pattern wants something after the word and ignores case: "Vitamin D" becomes "Vit. D".
 */
export const abbreviateVitamin = (vitamin: Vitamin): Vitamin => ({
  ...vitamin,
  name: vitamin.name === "Potassium" ? "Potas." : vitamin.name.replace(/^vitamin (?=.)/i, "Vit. "),
});

export const abbreviateVitamins = (vitamins: readonly Vitamin[]): readonly Vitamin[] =>
  vitamins.map(abbreviateVitamin);
