/*
 * Checks how the settings of a nutrition item become the value that its panel is drawn from. The
 * helper `derive` feeds settings and product variables through a real `RenderContext`, so
 * formulas, separators of thousands and rounding are tested together with the choice of what to
 * leave out. Since a panel without calories has no value at all, the tests of other settings
 * always give some.
 */
import { expect, it, test } from "vitest";
import { RenderContext } from "../values/RenderContext";
import { deriveNutritionValues, type NutritionValue } from "./deriveNutritionValues";

/**
 * `Deriver` asks for a document, but the nutrition facts come from the settings alone, so an empty
 * layout will do.
 */
const document = {
  size: { width: 2, height: 4 },
  layout: { order: [], sections: {}, columns: {}, rows: {}, items: {} },
};

function derive(
  settings: Readonly<Record<string, unknown>>,
  variables: Readonly<Record<string, unknown>> = {},
) {
  // The key has to be the id passed below; under another one the settings wouldn't be found and
  // the result would be undefined.
  const options = { template: { facts: settings }, label: { name: "Soup" } };
  const context = new RenderContext(Object.entries(variables));
  return deriveNutritionValues(document, "facts", options, context).value as NutritionValue | undefined;
}

it("reads numbers and formulas over the variables of the product, and leaves out what nobody has entered", () => {
  // `&` joins texts, so the serving size becomes "1 cup " + "(" + 228 + "g)". Sodium has an empty
  // amount and must go, while the 0 of Added Sugars was entered and must stay.
  const settings = {
    format: "New Label",
    servings: 2,
    servingSize: '=size & "(" & grams & "g)"',
    calories: "=energy / 2",
    nutrients: [
      { name: "Total Fat", quantity: "=fat", unit: "g", dailyVal: "=ROUND(fat / 78 * 100)" },
      { name: "Sodium", quantity: "", unit: "mg" },
      { name: "Added Sugars", quantity: 0, unit: "g" },
      { name: "Saturated Fat", quantity: "=saturated", unit: "g" },
    ],
    vitamins: [
      { name: "Iron", dailyVal: 45 },
      { name: "Calcium", dailyVal: "=calcium / 1300 * 100" },
      { name: "Potassium", quantity: "=potassium", unit: "mg", dailyVal: "=potassium / 4700 * 100" },
      { name: "Vitamin D", quantity: "=vitamin_d", unit: "mcg", dailyVal: "=vitamin_d / 20 * 100" },
    ],
  };
  // The comma is read in two ways: "4,5" is 4.5, but "1,300" is 1300, which makes calcium 1300 /
  // 1300 * 100 = 100 percent. Potassium is empty, so it has neither amount nor percentage and is
  // dropped. Vitamin D is 0, which becomes the text "0" and is kept.
  const variables = {
    energy: "460",
    fat: 8,
    size: "1 cup ",
    grams: 228,
    saturated: "4,5",
    calcium: "1,300",
    potassium: "",
    vitamin_d: 0,
  };
  // Fat gives 8 / 78 * 100 = 10.26, rounded to 10 by its formula. `toEqual` ignores keys that are
  // undefined, such as the percentage of Added Sugars.
  expect(derive(settings, variables)).toEqual({
    format: "Vertical",
    condenseVitamins: false,
    useCondensedFont: false,
    nutrition: {
      servings: "2",
      servingsVaryPerContainer: false,
      servingSize: "1 cup (228g)",
      calories: 230,
      nutrients: [
        { name: "Total Fat", quantity: 8, unit: "g", dailyVal: "10", rowType: "Header" },
        { name: "Added Sugars", quantity: 0, unit: "g", rowType: "ExtraIndented" },
        { name: "Saturated Fat", quantity: 4.5, unit: "g", rowType: "NonHeader" },
      ],
      vitamins: [
        { name: "Iron", dailyVal: "45" },
        { name: "Calcium", dailyVal: "100" },
        { name: "Vitamin D", quantity: "0", unit: "mcg", dailyVal: "0" },
      ],
    },
  });
});

// Figures keep at most three decimals: 320 / 1300 * 100 = 24.61538… becomes 24.615. Text that
// isn't a figure passes as it is. For the blank, the vitamin itself is left out, as it has no
// percentage either, so there is no first entry to read.
test.each([
  ["1,300", "1300"],
  ["=0.1 * 3", "0.3"],
  ["=320 / 1300 * 100", "24.615"],
  ["12,5", "12.5"],
  ["0,5 mg", "0.5 mg"],
  ["1 300,5 mg", "1300.5 mg"],
  ["4 125 g pots", "4 125 g pots"],
  ["traces", "traces"],
  [" ", undefined],
])("the amount %j of a vitamin is %j", (quantity, figure) => {
  const { vitamins } = derive({ calories: 1, vitamins: [{ name: "Iron", quantity }] })?.nutrition ?? {};
  expect(vitamins?.[0]?.quantity).toBe(figure);
});

it("says nothing without calories", () => {
  expect(derive({ format: "New Label" })).toBeUndefined();
  // Nobody has given `energy`, so the formula yields no number and counts like a missing setting.
  expect(derive({ format: "New Label", calories: "=energy" })).toBeUndefined();
});

// Old and new standard labels share one format, and a name that isn't in the table is passed on
// unchanged.
test.each([
  ["Old Label", "Vertical"],
  ["Small Label", "Linear"],
  ["Old Small Label", "LinearSmall"],
  ["Condensed Tabular Label", "TabularCondensed"],
  ["Round Label", "Round Label"],
])("%s is drawn as %s", (name, format) => expect(derive({ format: name, calories: 1 })?.format).toBe(format));
