/*
 * Checks the way from a template to a label document, first in its parts and then as a whole.
 * Angle folding, column placement and borders are tested with plain numbers, and the last two
 * tests translate one shared template. Its expected positions combine section, column and row
 * offsets, each rounded to whole dots.
 */
import { expect, test } from "vitest";
import { applyBorders } from "./borders";
import { deriveColumnLayout, foldRotation } from "./columnLayout";
import type { TemplateDocument } from "./template";
import { translateGlyphorTemplate } from "./translateTemplate";
import { element, findElements, serializeXml, type XmlElement } from "./xml";

// The remainder keeps the sign of its left side, so -90 stays -90 until 360 is added, which gives
// 270.
test.each([
  [-90, 270],
  [450, 90],
  [720, 0],
])("%i degrees are %i", (degrees, folded) => {
  expect(foldRotation(degrees)).toBe(folded);
});

// Rotation turns the column about its origin and would swing it out of its place, so the
// translation brings it back. The offset is 200: at 180 degrees x becomes 200 + 200 and y becomes
// 200, while at 270 only y moves.
test.each([
  [0, "translate(200 0)"],
  [90, "translate(400 0) rotate(90)"],
  [180, "translate(400 200) rotate(180)"],
  [270, "translate(200 200) rotate(270)"],
])("the right half of a label, turned by %i degrees, stands at %s", (rotationDeg, transformAttribute) => {
  const place = {
    columnWidth: 50,
    columnOffset: 50,
    totalWidthPx: 400,
    totalHeightPx: 200,
    sectionHeightRatio: 1,
  };
  expect(deriveColumnLayout({ ...place, rotationDeg })).toMatchObject({
    width: 200,
    height: 200,
    transformAttribute,
  });
});

test("dotted borders stay inside their box, and a column on its side is as wide as the label is high", () => {
  const settings = { useBorder: true, top: 4, right: 0, bottom: 2, left: 0, style: "dotted" } as const;
  // Each line runs half its own width inside the edge: 4 dots give y 2, and 2 dots at the bottom
  // give y 49. Dashes of length 0 with round caps become dots, repeated at twice the line width.
  // Sides of width 0 get no line.
  expect(applyBorders(element("g"), 100, 50, settings, false).children.map(serializeXml)).toEqual([
    '<line x1="2" y1="2" x2="98" y2="2" fill="none" stroke="black" stroke-width="4" stroke-dasharray="0, 8" stroke-linecap="round"/>',
    '<line x1="99" y1="49" x2="1" y2="49" fill="none" stroke="black" stroke-width="2" stroke-dasharray="0, 4" stroke-linecap="round"/>',
  ]);
  expect(applyBorders(element("g"), 100, 50, { ...settings, useBorder: false }, false).children).toEqual([]);
  const onItsSide = { columnWidth: 100, columnOffset: 0, totalWidthPx: 400, totalHeightPx: 200 };
  // On the label the column is 400 wide and 0.5 * 200 = 100 high. At 90 degrees the two are
  // swapped, as people read it.
  expect(deriveColumnLayout({ ...onItsSide, sectionHeightRatio: 0.5, rotationDeg: 90 })).toMatchObject({
    width: 100,
    height: 400,
  });
});

/**
 * Covers the special cases together: a `derivedSize` that differs from `size`, a column without
 * rows, a turned column, an empty item and the id "gone", which has no item.
 */
const template: TemplateDocument = {
  size: { width: 2, height: 1 },
  font: "Slab",
  layout: {
    order: ["top", "bottom"],
    sections: {
      top: { order: ["name"], size: 40, derivedSize: 50 },
      bottom: { order: ["left", "right"], size: 50, invertColors: true },
    },
    columns: {
      name: { order: ["title"], size: 100, padding: { left: 10, right: 10 } },
      left: { order: [], size: 50 },
      right: { order: ["first", "second"], size: 50, rotation: 180 },
    },
    rows: {
      title: { order: ["product"], size: 100, align: "Left", wrap: true, maxFont: 20 },
      first: { order: [], size: 50 },
      second: {
        order: ["code", "none", "gone"],
        size: 50,
        align: "center",
        minFontHandling: "errorBlockPrinting",
      },
    },
    items: {
      product: { type: "ProductName", minFont: 8 },
      code: { type: "QRcode", font: "Mono", fontWeight: 700 },
      none: { type: "Empty" },
    },
  },
};

const find = (root: XmlElement, name: string) => findElements(root, (candidate) => candidate.name === name);

test("a template becomes rows with a place for each item, in dots of the printer", () => {
  const label = translateGlyphorTemplate(JSON.stringify(template), { dpi: 406 });
  expect(label.attributes).toMatchObject({ width: 812, height: 406, viewBox: "0 0 812 406" });
  const rows = findElements(label, ({ attributes }) => attributes["gphr-type"] === "row");
  // The bottom section starts at 203, half of 406, because `derivedSize` 50 replaces the 40
  // percent that the top one is high. Turning by 180 degrees puts the right column's origin at 406
  // + 406 = 812, and its second row starts at 101.5, rounded to 102.
  expect(rows.map(({ attributes }) => attributes)).toMatchObject([
    { align: "Left", wrap: "true", "data-all-transforms": "translate(81 0) translate(0 0)" },
    { align: "Center", "data-all-transforms": expect.stringMatching(/rotate\(180\) translate\(0 0\)$/) },
    {
      align: "Center",
      "min-font-handling": "errorBlockPrinting",
      "data-all-transforms": "translate(0 203) translate(812 203) rotate(180) translate(0 102)",
    },
  ]);
  // The title keeps 80 percent of 812, rounded to 650, and its font heights double at 406 dpi.
  // "none" and "gone" get no place but still take their share of the row, so the code is a third
  // of 406 wide.
  expect(find(label, "item").map(({ attributes }) => attributes)).toEqual([
    {
      id: "product",
      type: "ProductName",
      x: 0,
      width: 650,
      height: 162,
      "gphr-sectionId": "top",
      "gphr-columnId": "name",
      "gphr-rowId": "title",
      font: "Slab",
      "max-font-height": 40,
      "min-font-height": 16,
    },
    {
      id: "code",
      type: "QRcode",
      x: 0,
      width: 406 / 3,
      height: 102,
      "gphr-sectionId": "bottom",
      "gphr-columnId": "right",
      "gphr-rowId": "second",
      invertColors: "true",
      font: "Mono",
      "font-weight": 700,
      "min-font-height": 20,
    },
  ]);
  // Behind the inverted section alone.
  expect(find(label, "rect")).toHaveLength(1);
});

test("a template of a newer renderer is refused, and so is none", () => {
  const translate = (glyphorVersion?: string) =>
    translateGlyphorTemplate({ ...template, glyphorVersion }, { dpi: 203 });
  expect(translate("2.8.6").name).toBe("svg");
  expect(translate().name).toBe("svg");
  // Version parts compare as numbers: 10 is more than 8, although as text "2.10.0" would sort
  // before "2.8.6".
  expect(() => translate("2.10.0")).toThrow("label version newer than current glyphor version");
  expect(() => translate("new")).toThrow();
  expect(() => translateGlyphorTemplate(null, { dpi: 203 })).toThrow("missing 'options.template'");
});
