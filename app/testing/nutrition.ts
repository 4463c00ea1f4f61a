/*
 * Supplies sample nutrition facts, the fonts for them and a function that renders them as a panel.
 * `drawPanel` doesn't load fonts itself, so a test that needs them calls `loadPanelFonts`
 * beforehand. Its `changes` replace whole fields of `lasagna`: new `nutrients` take the place of
 * the full list. Its `options` are spread last and so win over the defaults, including the
 * resolution and the cache, which is otherwise new for each call.
 */
import { shippedFiles } from "../platform/shippedFiles";
import { LabelCache } from "../rendering/document/LabelCache";
import type { ItemProperties } from "../rendering/document/results";
import { loadFonts } from "../rendering/fonts/fontCache";
import type { Nutrition } from "../rendering/nutrition/facts";
import { renderNutrition } from "../rendering/nutrition/renderNutrition";

/**
 * A missing `dailyVal` is not the same as 0: "Trans Fat" has none, while "Cholesterol" has 0.
 * Without a `rowType` the row is a "Header", as "Protein" is.
 */
const row = (
  name: string,
  quantity: number,
  unit: string,
  dailyVal: number | undefined,
  rowType = "Header",
) => ({
  name,
  quantity,
  unit,
  dailyVal,
  rowType,
});

/** Nutrition facts with every kind of row. */
export const lasagna: Nutrition = {
  servings: 8,
  servingsVaryPerContainer: false,
  servingSize: "2/3 cup (55g)",
  calories: 232,
  nutrients: [
    row("Total Fat", 8, "g", 10),
    row("Saturated Fat", 1, "g", 5, "NonHeader"),
    row("Trans Fat", 0, "g", undefined, "NonHeader"),
    row("Cholesterol", 0, "mg", 0),
    row("Sodium", 160, "mg", 7),
    row("Total Carbohydrates", 37, "g", 13),
    row("Dietary Fiber", 4, "g", 14, "NonHeader"),
    row("Total Sugars", 12, "g", undefined, "NonHeader"),
    row("Added Sugars", 10, "g", 20, "ExtraIndented"),
    row("Protein", 3, "g", undefined),
  ],
  vitamins: [
    { name: "Vitamin D", quantity: 2, unit: "mcg", dailyVal: 10 },
    { name: "Calcium", quantity: 260, unit: "mg", dailyVal: 20 },
    { name: "Iron", quantity: 8, unit: "mg", dailyVal: 45 },
    { name: "Potassium", quantity: 240, unit: "mg", dailyVal: 6 },
  ],
};

/**
 * The keys are font weights. Each holds a function, so building this object reads no file yet;
 * `loadFonts` calls for them.
 */
export const loadPanelFonts = () =>
  loadFonts({
    OpenSans: {
      normal: {
        600: () => shippedFiles.load("OpenSans-SemiBold.ttf"),
        800: () => shippedFiles.load("OpenSans-ExtraBold.ttf"),
      },
      italic: { 400: () => shippedFiles.load("OpenSans-Italic.ttf") },
      condensed: {
        400: () => shippedFiles.load("OpenSans_Condensed-Regular.ttf"),
        700: () => shippedFiles.load("OpenSans_Condensed-Bold.ttf"),
      },
    },
  });

/**
 * The same ids as in the layout that `documentWith` in labels.ts builds.
 */
export const location = { sectionId: "section", columnId: "column", rowId: "row", itemId: "item" };

/** Draws the nutrition panel at 203 dots per inch. */
export const drawPanel = (
  format: string,
  [width, height]: readonly [width: number, height: number],
  changes: Partial<Nutrition> = {},
  options: Partial<ItemProperties> & { readonly condenseVitamins?: boolean } = {},
) =>
  renderNutrition({
    data: {
      value: { nutrition: { ...lasagna, ...changes }, format, condenseVitamins: options.condenseVitamins },
    },
    width,
    height,
    dpi: 203,
    hAlign: "Center",
    invertColors: false,
    location,
    rowTransforms: [],
    cache: new LabelCache(),
    deferTextRender: false,
    ...options,
  });
