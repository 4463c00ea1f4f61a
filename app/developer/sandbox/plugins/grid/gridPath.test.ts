/*
 * Checks the path of the grid by the number of its shapes and by single shapes written out.
 */
import { expect, test } from "vitest";
import { getGridPath } from "./gridPath";

/**
 * Neither side is a multiple of 20: four steps fit into 95 and two into 45.
 */
const PLACE = { size: 20, width: 95, height: 45 };
/**
 * Each shape starts with one M, so splitting gives one part more than there are shapes.
 */
const countShapes = (path: string) => path.split("M").length - 1;

test("lines end at the steps, from edge to edge", () => {
  const path = getGridPath({ ...PLACE, type: "line" });
  expect(countShapes(path)).toBe(4 + 2);
  expect(path).toContain("M19 0H20V45H19Z");
  expect(path).toContain("M0 39H95V40H0Z");
});

test("dots have their lower right corners on the steps", () => {
  const path = getGridPath({ ...PLACE, type: "dot" });
  expect(countShapes(path)).toBe(4 * 2);
  expect(path).toContain("M78 38H80V40H78Z");
});

// No step of 50 fits into a width of 49, but one fits into the height of 60, so a single line is
// left, with its lower edge at 50.
test("a frame that is narrower than a step has no line across, and without a step there is no grid", () => {
  expect(getGridPath({ type: "line", size: 50, width: 49, height: 60 })).toBe("M0 49H49V50H0Z");
  expect(getGridPath({ ...PLACE, type: "line", size: 0 })).toBe("");
});
