/*
 * Checks weekday bars and pictures by the elements and numbers that the renderers return, without
 * drawing any dots. The tests share render, which fills in a place of 300 by 300 dots aligned to
 * the right, so expected positions depend on those defaults unless a test overrides them. Input
 * that can't be drawn is told apart by its result: an error, a warning or just a message in the
 * picture.
 */
import { expect, test } from "vitest";
import { ErrorType, WarningType } from "../document/issues";
import { LabelCache } from "../document/LabelCache";
import type { ItemProperties, ItemRenderer } from "../document/results";
import type { ItemValue } from "../document/values";
import { serializeXml } from "../document/xml";
import { convertMarkedDaysToBlackoutGroups, renderBurnout } from "./renderBurnout";
import { determineItemDimensions, renderImage, renderSvg } from "./renderPicture";

const render = (renderer: ItemRenderer, data: ItemValue, more: Partial<ItemProperties> = {}) =>
  renderer({
    data,
    width: 300,
    height: 300,
    hAlign: "Right",
    invertColors: false,
    location: { sectionId: "s", columnId: "c", rowId: "r", itemId: "i" },
    dpi: 203,
    rowTransforms: [],
    cache: new LabelCache(),
    deferTextRender: false,
    ...more,
  });

// The marked days have to be in order. With 5 before 3 the search waits for 5 and passes 3 by, so
// 3 stays black in "1-4".
test.each([
  [[3], ["1-2", "4-7"]],
  [[1, 2, 3, 4, 5, 6, 7], []],
  [[], ["1-7"]],
  [
    [5, 3],
    ["1-4", "6-7"],
  ],
])("with the weekdays %j marked the others are black", (marked, black) => {
  expect(convertMarkedDaysToBlackoutGroups(marked).map(({ start, end }) => `${start}-${end}`)).toEqual(black);
});

test("a weekday bar needs its days", () => {
  const onBlack = { width: 70, height: 10, invertColors: true };
  // Seven days in 70 dots are 10 each. Monday is marked, so a single bar starts at 10 and covers
  // the other six, rounded by half its height.
  expect(render(renderBurnout, { value: [1] }, onBlack).item?.children).toMatchObject([
    { attributes: { x: 10, width: 60, height: 10, rx: 5, fill: "white" } },
  ]);
  expect(render(renderBurnout, {})).toMatchObject({ errors: [{ type: ErrorType.Unknown }] });
});

// Units are dropped, so "2in" counts as 2. When the width is empty the view box decides both
// sides, even though a height is given. With nothing to go by the result is 10 by 10.
test.each([
  ["2in", "1in", undefined, 2, 1],
  ["", "1", "0 0 30 40", 30, 40],
  [undefined, undefined, "0,0 , 1.5 2", 1.5, 2],
  [undefined, undefined, undefined, 10, 10],
])("a picture of %j by %j with the view box %j is %f x %f", (width, height, viewBox, ...size) => {
  // Object.values relies on the width being the first key of the result.
  expect(Object.values(determineItemDimensions(width, height, viewBox))).toEqual(size);
});

test("pictures fill their place without getting out of shape", () => {
  const tall = { value: '<svg width="10" height="20"><rect width="10" height="20"/></svg>' };
  // A height of 20 grows to 300, 15 times as much, so the width of 10 becomes 150 and leaves 150
  // dots free. An x of 75 centres the picture, and 150 puts it at the right edge.
  const size = { width: 150, height: 300, y: 0, viewBox: "0 0 10 20" };
  expect(render(renderImage, tall).item?.attributes).toEqual({ ...size, x: 75 });
  expect(render(renderSvg, tall).item?.attributes).toEqual({ ...size, x: 150 });
  // Percentages say nothing about the shape, so it has to come from the view box.
  const anySize = { value: '<svg width="100%" height="100%" viewBox="0 0 10 20"/>' };
  expect(render(renderImage, anySize).item?.attributes).toEqual({ ...size, x: 75 });
});

test.each([
  [{ isHidden: true, value: "<svg/>" }, "<svg/>", []],
  [{}, "NOT FOUND", []],
  [{ value: "<svg><g></svg>" }, "BAD IMAGE", [WarningType.BadSvgMarkup]],
])("the picture %j gives %s", (data, text, warnings) => {
  const { item, warnings: given = [] } = render(renderImage, data);
  // A missing item fails here as well, since undefined contains no text.
  expect(item && serializeXml(item)).toContain(text);
  expect(given.map(({ type }) => type)).toEqual(warnings);
});
