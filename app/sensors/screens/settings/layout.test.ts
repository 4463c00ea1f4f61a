/*
 * Checks which layout a window gets, and which panels are then visible for a given focus.
 */
import { expect, test } from "vitest";
import { checkIsVisible, getLayout, type Panel } from "./layout";

// Most sizes sit right at a limit: 1023 x 768 is large through its height, and one point less
// makes it medium.
test.each([
  [1024, 600, "large"],
  [1023, 768, "large"],
  [1023, 767, "medium"],
  [800, 479, "small"],
  [767, 600, "small"],
  [601, 900, "medium"],
  [600, 900, "small"],
  [1200, 1900, "medium"],
])("a window of %i x %i is %s", (width, height, layout) => {
  expect(getLayout({ width, height })).toBe(layout);
});

const PANELS: readonly Panel[] = ["left", "middle", "right"];
// With the right panel focused, a medium window gives up the left panel and a small one shows the
// right panel alone.
test.each([
  { window: { width: 1280, height: 800 }, middle: ["left", "middle"], right: PANELS },
  { window: { width: 800, height: 600 }, middle: ["left", "middle"], right: ["middle", "right"] },
  { window: { width: 390, height: 844 }, middle: ["middle"], right: ["right"] },
])("$window.width points show $middle, and with a rule $right", ({ window, middle, right }) => {
  const visible = (focused: Panel) => PANELS.filter((panel) => checkIsVisible(window, focused, panel));
  expect(visible("middle")).toEqual(middle);
  expect(visible("right")).toEqual(right);
});
