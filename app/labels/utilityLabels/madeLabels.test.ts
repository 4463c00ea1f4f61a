/*
 * Checks three ways of making a label on the device: from date choices, from somebody's own words,
 * and from builder steps. The date and custom cases go through their factories, while the last
 * case applies the steps directly with `build`. Besides the printed texts, the tests pin down the
 * order of items, when a login is required, and that inputs stay unchanged.
 */
import { expect, test } from "vitest";
import { CUSTOM_LABEL_ID } from "../../core/equipment";
import { onLocalDay } from "../../core/time";
import type { TemplateDocument } from "../../rendering/document/template";
import { createCustomLabel } from "./customLabel";
import { dateLabelFactory } from "./dateLabel";
import { wrappedNameTemplate } from "./documents";
import {
  addColumn,
  addItem,
  addRow,
  addSection,
  addVar,
  build,
  createTemplate,
  employeeVar,
  textConst,
} from "./templateBuilder";

/**
 * Reduces a document to a map from item id to text, so that `toEqual` also fails on an item that
 * shouldn't be there.
 */
const textsOf = ({ layout }: TemplateDocument) =>
  Object.fromEntries(Object.entries(layout.items).map(([id, { text }]) => [id, text]));

const thursday = onLocalDay("2026-12-17").hour(17).minute(5);

// Each case overrides some defaults. With the emphasis on the time, the date moves to `subTitle`
// and the weekday to `meta`, although `includeTimeOfDay` is false. Half past midnight has to read
// 12:30 AM, not 00:30.
test.each([
  [{}, { emphasis: "12/17/26", subTitle: "Thursday", meta: "05:05 PM", name: "Employee" }],
  [
    { includeTimeOfDay: false, includeName: false },
    { emphasis: "12/17/26", subTitle: "Thursday" },
  ],
  [
    { labelEmphasis: "Time", includeTimeOfDay: false, includeName: false },
    { emphasis: "05:05 PM", subTitle: "12/17/26", meta: "Thursday" },
  ],
  [
    { selectedDate: thursday.hour(0).minute(30), includeName: false },
    { emphasis: "12/17/26", subTitle: "Thursday", meta: "12:30 AM" },
  ],
] as const)("a date label with %o says %o", (choices, expected) => {
  const { data, requiresAuth = false } = dateLabelFactory({
    selectedDate: thursday,
    labelEmphasis: "Date",
    includeTimeOfDay: true,
    includeName: true,
    ...choices,
  });
  expect(textsOf(data)).toEqual(expected);
  // `toEqual` on objects ignores the order of keys, so this compares it separately. The keys of
  // each expected object therefore have to stand in printing order.
  expect(data.layout.columns.contentColumn?.order).toEqual(Object.keys(expected));
  // A login is needed only for the name.
  expect(requiresAuth).toBe("name" in expected);
});

test("a label of one's own has the words, as large and where they were wanted", () => {
  const data = JSON.parse(wrappedNameTemplate) as TemplateDocument;
  const label = { id: CUSTOM_LABEL_ID, name: "Custom", template: { id: "t", width: -1, height: -1, data } };
  const { template, templateVars } = createCustomLabel(label, {
    text: "Staff only",
    fontSize: "Medium",
    textAlign: "Right",
  });
  // Medium stands for 20 points here, which are 20 / 72 * 203, or about 56.4 dots.
  expect(template).toMatchObject({
    data: {
      layout: {
        rows: { row1: { order: ["item1"], align: "Right", maxFont: (20 / 72) * 203 } },
        items: { item1: { type: "Text", text: "Staff only" } },
      },
    },
    templateVars: { item1: { input: "Staff only" } },
  });
  expect(templateVars).toEqual({ fields: { text: { item1: "Staff only" } } });
  // Parses the template afresh, since comparing `data` with itself could not show that
  // `createCustomLabel` had changed it.
  expect(data).toEqual(JSON.parse(wrappedNameTemplate));
});

test("a template is built step by step, and no step changes what it was given", () => {
  const start = createTemplate({ height: 2 });
  const steps = [
    addSection("s"),
    addColumn("c", "s"),
    addRow("r", "c", { size: 30 }),
    addItem("a", "r"),
    addItem("b", "r"),
    addVar(textConst("Hello"), ["a", "missing"]),
    addVar(employeeVar(), ["b"]),
  ];
  // No item is called "missing", so the layout gains none, yet its settings and its text tag are
  // still recorded. The height of 2 joins the default width of 1.
  const built = build(start, steps);
  expect(built).toMatchObject({
    requiresAuth: true,
    templateVars: { a: { input: "Hello" }, missing: { input: "Hello" }, b: {} },
    data: { size: { width: 1, height: 2 }, tags: { text: { a: "Hello", missing: "Hello" } } },
  });
  expect(textsOf(built.data)).toEqual({ a: "Hello", b: "Employee" });
  expect(build(start, steps)).toEqual(built);
  expect(start).toEqual(createTemplate({ height: 2 }));
  expect(() => build(start, [addColumn("c", "nowhere")])).toThrow("nowhere");
});
