/*
 * Pins down the rounding of amounts, calories, daily values and servings, and the conversion of
 * points to dots. The tables pair an input with the exact text expected, and many inputs sit at
 * the borders where a step or a wording changes.
 */
import { describe, expect, test } from "vitest";
import { getDailyValueText, getNutrientQuantityText, roundCalories } from "./rounding";
import { getServingSizeText, getServingsPerContainerText } from "./servings";
import { calculateTextSizes } from "./sizes";

/**
 * The name picks the rule, and Vitamin D has none, so 0.1234 stays whole.
 */
const amounts: Readonly<Record<string, readonly (readonly [number, string])[]>> = {
  "Total Fat": [
    [0.49, "0"],
    [0.5, "0.5"],
    [2.25, "2.5"],
    [5, "5"],
    [5.5, "6"],
  ],
  "Cholest.": [
    [1.9, "0"],
    [2, "<5"],
    [4.9, "<5"],
    [7.5, "10"],
  ],
  Sodium: [
    [4, "0"],
    [140, "140"],
    [141, "140"],
    [145, "150"],
    [146, "150"],
  ],
  "Includes Added Sugars": [
    [0.4, "0"],
    [0.7, "<1"],
    [1.5, "2"],
  ],
  Protein: [[2.5, "3"]],
  "Vitamin D": [
    [2.5, "2.5"],
    [0.1234, "0.1234"],
  ],
};
test.each(Object.entries(amounts))("%s", (name, cases) => {
  const rounded = cases.map(([quantity]) => getNutrientQuantityText({ name, quantity, unit: "g" }));
  expect(rounded).toEqual(cases.map(([, text]) => `${text}g`));
});

test("calories", () => {
  // Up to 50 the step is 5, so 47 gives 45; above it is 10, so 51 gives 50 and 55 gives 60.
  expect([4, 47, 50, 51, 55].map(roundCalories)).toEqual([0, 45, 50, 50, 60]);
});

// What is no number counts as 0. 12.5 is two and a half steps of 5 and goes up to 15.
test.each([
  [undefined, "0%"],
  [null, "0%"],
  ["none", "0%"],
  [0, "0%"],
  [0.5, "<1%"],
  [1, "2%"],
  [9, "10%"],
  [10.5, "10%"],
  ["12%", "10%"],
  [12.5, "15%"],
  [55, "60%"],
])("%s of a day is written %s", (value, text) => expect(getDailyValueText(value)).toBe(text));

describe("a serving of", () => {
  // Cups know no eighths, so 0.125 lies as near to 0 as to 1/4, and 0 is used because it is listed
  // earlier. A division by zero and an amount without a unit give empty text.
  test.each([
    ["1 cup (228g)", "1 cup (228g)"],
    ["2/3 cup (55g)", "2/3 cup (55g)"],
    ["0.33 cup", "1/3 cup"],
    [".5 cup", "1/2 cup"],
    ["1 1 / 2 cups", "1 1/2 cups"],
    ["1½ Cups", "1 1/2 Cups"],
    ["½ cup", "1/2 cup"],
    ["1  1/2 tbsp", "1 1/2 tbsp"],
    ["1.2 cups", "1 1/4 cups"],
    ["0.125 cups", "0 cups"],
    ["0.875 cups", "1 cups"],
    ["0.125 tsp", "1/8 tsp"],
    ["0.9 tablespoons", "1 tablespoons"],
    ["1,5 cups (1,300 g)", "1 1/2 cups (1300g)"],
    ["8 ounces", "8 oz"],
    ["3.3 g (0.12 ounces)", "3.5 g (0oz)"],
    ["1.15 ml", "1.2 ml"],
    ["serving", "1 serving"],
    ["30.6g (1 pack) (30.6g)", "31 g (1pack) (31g)"],
    ["(228g)", " (228g)"],
    ["2", ""],
    ["1/0 cup", ""],
  ])("%s", (typed, text) => expect(getServingSizeText(typed)).toBe(text));
});

describe("a container with", () => {
  // "About" appears where rounding changed the count: 2.3 becomes 2.5, while a typed 2.5 stays
  // exact.
  test.each([
    [0, "0 servings per container"],
    [0.5, "About 1 serving per container"],
    [1, "1 serving per container"],
    [1.5, "About 2 servings per container"],
    [2.3, "About 2.5 servings per container"],
    ["2.5", "2.5 servings per container"],
    [8, "8 servings per container"],
    [8.5, "About 9 servings per container"],
    ["some", ""],
  ])("%s servings", (servings, text) => expect(getServingsPerContainerText(servings)).toBe(text));

  test("servings in few words, or of many sizes", () => {
    expect(getServingsPerContainerText(3, false, true)).toBe("Servings: 3,");
    expect(getServingsPerContainerText(3, true)).toBe("Servings vary per container");
  });
});

// A point is 2.82 dots at 203 dpi and becomes 3. Rounding up takes -1.41 to -1, and -0.70 to a
// zero that is written without its sign.
test.each([
  [203, { "-1/2": "-1px", "-1/4": "0px", "1/4": "1px", "1": "3px", "6": "17px", "12": "34px", "22": "63px" }],
  [300, { "1": "5px", "6": "25px", "8": "34px", "12": "50px", "18": "75px", "22": "92px" }],
])("points become dots at %s dpi", (dpi, sizes) => {
  expect(calculateTextSizes(dpi)).toMatchObject(sizes);
  // These are 21 whole sizes and 4 fractions.
  expect(Object.keys(calculateTextSizes(dpi))).toHaveLength(25);
});
