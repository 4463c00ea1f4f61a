import { NutrientRowType, type Nutrient } from "../facts";

/** Two lists for two tables. A main nutrient stays with those under it, so the second begins with one, as near the middle as can be. */
export function splitNutrientsEqually(
  nutrients: readonly Nutrient[],
): readonly [readonly Nutrient[], readonly Nutrient[]] {
  const middle = nutrients.length / 2;
  const starts = nutrients.flatMap(({ rowType }, at) =>
    at > 0 && rowType === NutrientRowType.Header ? [at] : [],
  );
  const before = starts.findLast((at) => at < middle);
  const after = starts.find((at) => at >= middle);
  const isBeforeNearer = after === undefined || middle - (before ?? 0) <= after - middle;
  const cut = (isBeforeNearer ? before : after) ?? 0;
  return [nutrients.slice(0, cut), nutrients.slice(cut)];
}
