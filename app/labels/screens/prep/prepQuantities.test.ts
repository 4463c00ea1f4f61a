/*
 * Checks how the need and the status of a product follow from its formula, its count and the sales
 * of the list, and that an unchanged formula gives back the same item.
 */
import { expect, test } from "vitest";
import { derivePrepListItemFromFormula } from "./prepQuantities";

const soup = { id: "soup", name: "Soup", unit: "gallons" };
const usual = { id: "F", numUnits: 4, sales: 1000, minUnits: 2, round: "up" };

// The first case needs 4 × 2500 / 1000 = 10, less 3 on hand. The second needs only 1.2, so the
// least of 2 applies, and 3 are there.
test.each([
  ["more sales call for more", usual, 3, 2500, 7, "PRINT"],
  ["there is always the least", usual, 3, 300, 0, "COMPLETE"],
  ["sales that nobody entered call for the least", usual, 0, null, 2, "PRINT"],
  ["half a unit becomes one", { ...usual, numUnits: 3 }, 2, 2500, 6, "PRINT"],
  ["half a unit is left out", { ...usual, numUnits: 3, round: "down" }, 2, 2500, 5, "PRINT"],
  ["half a unit stays", { ...usual, numUnits: 3, round: null }, 2, 2500, 5.5, "PRINT"],
  ["a part of a unit is something to prep", { ...usual, round: null }, 1.75, null, 0.25, "PRINT"],
  ["more than enough is enough", usual, 99, 2500, 0, "COMPLETE"],
  ["what nobody counted is not known", usual, null, 2500, null, "DISABLED"],
  ["without usual sales the sales change nothing", { ...usual, sales: 0 }, 1, 2500, 3, "PRINT"],
])("%s", (_, formula, unitsOnHand, sales, needed, status) => {
  // Kept in a constant because items are remembered by formula object; an equal copy would get a
  // new item.
  const counted = { ...formula, label: { ...soup, unitsOnHand } };
  const item = derivePrepListItemFromFormula(counted, sales);
  expect(item).toMatchObject({ name: "Soup", onHand: unitsOnHand, needed, status });
  // The same object, so that its row isn't drawn again.
  expect(derivePrepListItemFromFormula(counted, sales)).toBe(item);
});
