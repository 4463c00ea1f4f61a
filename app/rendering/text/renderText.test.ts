/*
 * Checks how texts are split, sized, cached and placed, with real fonts. `run` calls renderText
 * for a single row, and most results are read from the cache that it fills. All runs share one
 * location, so a layout from one run can be found by the next unless the cache is replaced.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { shippedFiles } from "../../platform/shippedFiles";
import { WarningType } from "../document/issues";
import { LabelCache } from "../document/LabelCache";
import type { TextRunProperties } from "../document/results";
import { parseTransforms } from "../document/transforms";
import { element, type XmlElement } from "../document/xml";
import { clearFontCache, loadFonts } from "../fonts/fontCache";
import { renderText } from "./renderText";

const location = { sectionId: "s", columnId: "c", rowId: "r" };
let cache: LabelCache;

/**
 * Each text becomes an item whose id is its index, so the first is "0". The options come last and
 * can replace anything, including the cache.
 */
const run = (
  texts: readonly (string | null | readonly [text: string, attributes: Record<string, string | number>])[],
  constraints: Partial<TextRunProperties["rowConstraints"]> = {},
  options: Partial<TextRunProperties> = {},
) =>
  renderText({
    textItems: texts.map((text, at) => {
      const [value, attributes] = Array.isArray(text) ? text : [text, {}];
      return {
        item: element("item", attributes),
        data: { value },
        location: { ...location, itemId: String(at) },
      };
    }),
    rowConstraints: {
      hAlign: "Left",
      width: 300,
      height: 40,
      wrapWords: false,
      invertColors: false,
      ...constraints,
    },
    containerLocation: location,
    rowTransforms: [],
    cache,
    deferTextRender: false,
    ...options,
  });

/**
 * NaN makes each comparison of a place fail if the element isn't moved by a translation.
 */
const placeOf = ({ attributes }: XmlElement) => {
  const [operation] = parseTransforms(String(attributes.transform));
  return operation?.name === "translate" ? operation : { x: NaN, y: NaN };
};
const pathsOf = (item: XmlElement | undefined): readonly XmlElement[] =>
  (item?.children ?? []).filter((child) => typeof child !== "string");

beforeAll(async () => {
  clearFontCache();
  await loadFonts({
    Open: {
      normal: { 600: () => shippedFiles.load("OpenSans-SemiBold.ttf") },
      italic: { 400: () => shippedFiles.load("OpenSans-Italic.ttf") },
    },
  });
});
// Without a new cache a test could get the layout of the one before.
beforeEach(() => {
  cache = new LabelCache();
});

/** What was drawn, line by line. */
const linesOf = (kept = cache) =>
  (
    kept.getRowData(location, LabelCache.Keys.TextWrapping) as {
      /**
       * Words that were combined count as one, so a line in a single font is one string.
       */
      readonly lines: readonly { readonly words: readonly { readonly word: string }[] }[];
    }
  ).lines.map(({ words }) => words.map(({ word }) => word));

// Each row has a name, the texts, the constraints and the expected lines. Words in two fonts stay
// apart within their line. Without wrapWords only line ends in the text break it, even in a box 10
// dots wide.
test.each([
  ["side by side", ["Use by", "Monday"], {}, [["Use by Monday"]]],
  ["in two fonts", ["Use by", ["Monday", { "font-style": "italic" }]], {}, [["Use by", "Monday"]]],
  ["from elsewhere", ["Use\tby\r\nMonday"], { height: 200 }, [["Use by"], ["Monday"]]],
  ["without a value", [null], {}, [["{missing value}"]]],
  ["with empty lines", ["a  b\n\nc"], { wrapWords: true, height: 200 }, [["a b"], ["c"]]],
  ["beginning a line", ["a", "\nb\n", "c"], { height: 200 }, [["a"], ["b"], ["c"]]],
  [
    "too long for a line",
    ["Roasted tomato soup with basil"],
    { wrapWords: true, width: 200, height: 100 },
    [["Roasted"], ["tomato soup"], ["with basil"]],
  ],
  ["empty", ["\n"], { wrapWords: true }, []],
  [
    "without spaces",
    ["小麦粉（国内製造）、砂糖 100g"],
    { wrapWords: true, width: 100, height: 90 },
    [["小麦粉（国内製"], ["造）、砂糖"], ["100g"]],
  ],
  ["without spaces, in one line", ["小麦粉、砂糖"], { width: 10, height: 90 }, [["小麦粉、砂糖"]]],
] as const)("texts %s", (_, texts, constraints, lines) => {
  run(texts, constraints);
  expect(linesOf()).toEqual(lines);
});

test("letters are as large as the box and the item allow, in the proportion of their smallest sizes", () => {
  const sizeOf = () =>
    (cache.getRowData(location, LabelCache.Keys.TextWrapping) as { baseFontSize: number }).baseFontSize;
  run(["Soup"], { width: 1000, height: 50 });
  const free = sizeOf();
  // The assignment also changes the cache that `sizeOf` reads. With the old cache, the layout for
  // the height 50 would fit and be used again.
  run(["Soup"], { width: 1000, height: 100 }, { cache: (cache = new LabelCache()) });
  // The box is wide enough for the height alone to decide the size.
  expect(sizeOf()).toBeCloseTo(2 * free);

  cache = new LabelCache();
  run([["Soup", { "max-font-height": 20 }]], { width: 1000, height: 100 });
  expect(sizeOf()).toBe(20);

  cache = new LabelCache();
  const items = [
    ["Soup", { "min-font-height": 8, "max-font-height": 30 }],
    ["Pie", { "min-font-height": 12, "max-font-height": 30 }],
  ] as const;
  expect(run(items, { width: 1000, height: 100 }).warnings).toEqual([]);
  // The smallest minimum, 8, gets the scale 1 and 12 gets 1.5. Pie may be 30 high, so the base
  // size is at most 30 / 1.5 = 20, which draws Soup at 20 and Pie at 30.
  expect(sizeOf()).toBe(20);
});

test("a text that had to shrink too far is reported once for each item", () => {
  const texts = [["Soup of the day", { "min-font-height": 80 }]] as const;
  const constraints = { wrapWords: true, width: 100, minFontHandling: "errorBlockPrinting" };
  const { warnings = [] } = run(texts, constraints);
  // The text is broken into several words, but they belong to one item.
  expect(warnings).toMatchObject([
    {
      type: WarningType.MinFontSizeConstraintBroken,
      details: { minFontHandling: "errorBlockPrinting", minSize: 80, location: { ...location, itemId: "0" } },
    },
  ]);
  // The next print gets the same.
  const again = run(texts, constraints, { cache: new LabelCache(JSON.parse(JSON.stringify(cache.toJS()))) });
  // The cache went through JSON, so this also shows that a stored layout needs nothing but plain
  // data.
  expect(again).toMatchObject({ warnings, cacheStats: { cacheHits: 1 } });

  // Half a dot of width pushes the base size below 1 dot, where a text no longer counts as
  // fitting. The cached block is too wide for this box, so the text is fitted again.
  expect(run(texts, { width: 0.5 }).warnings).toContainEqual(
    expect.objectContaining({ type: WarningType.ContentDoesNotFit }),
  );
});

test("a text is fitted again when its words change or its box shrinks", () => {
  const constraints = { wrapWords: true, height: 100 };
  for (const text of ["小麦粉（国内製造）、砂糖 100g", "Roasted tomato soup"]) {
    const first = run([text], constraints);
    expect(first.cacheStats?.cacheHits).toBe(0);
    // A hit has to give the same drawing and warnings as the first run, not just the same lines.
    expect(run([text], constraints)).toEqual({ ...first, cacheStats: { cacheHits: 1, cacheViableItems: 1 } });
  }
  expect(run(["Roasted tomato pie"], constraints).cacheStats?.cacheHits).toBe(0);
  // The words are the same as before, so only the narrower box can cause the new fit.
  expect(run(["Roasted tomato pie"], { ...constraints, width: 200 }).cacheStats?.cacheHits).toBe(0);
  // These two have the same hash.
  run(["Lot Ab"], constraints);
  expect(run(["Lot BC"], constraints).cacheStats?.cacheHits).toBe(0);
});

test("lines and their block stand where the row says", () => {
  const constraints = { hAlign: "Right", width: 1000, height: 100, invertColors: true } as const;
  const limit = { "max-font-height": 20 };
  // The limit of 20 keeps both lines small, which leaves room in the box to see how they are
  // aligned.
  const { item } = run([["wide\ni", limit]], constraints);
  const [wide, narrow] = pathsOf(item);
  if (!item || !wide || !narrow) throw new Error("Nothing is drawn");
  expect(placeOf(item).x).toBeGreaterThan(900);
  expect(placeOf(item).y).toBeGreaterThan(20);
  // Places of lines count from the block. The widest line is as wide as the block and starts at 0,
  // although the block itself stands at the right.
  expect(placeOf(wide).x).toBe(0);
  expect(placeOf(narrow).x).toBeGreaterThan(20);
  expect(placeOf(narrow).y).toBeGreaterThan(placeOf(wide).y);
  expect(wide.attributes.fill).toBe("white");
});

test("texts that may wrap can be left to somebody else", () => {
  const options = { deferTextRender: true };
  // Without wrapWords a text is drawn at once, even if it could be deferred.
  expect(run(["Soup"], {}, options).item).toBeDefined();
  expect(
    run(
      [
        ["a b", { "min-font-height": 16 }],
        ["\nc", { "min-font-height": 8 }],
      ],
      { wrapWords: true },
      options,
    ),
  ).toEqual({});
  // The smallest minimum is 8, so the first item has the scale 16 / 8 = 2 and the second 1. The
  // line end that begins the second item is added to the word before it.
  expect(cache.getLabelData(LabelCache.Keys.TextLayoutAndContent, [])).toMatchObject([
    {
      boundsSize: { width: 300, height: 40 },
      minFontSize: 8,
      words: [
        { characters: "a", scale: 2 },
        { characters: "b\n", scale: 2 },
        { characters: "c", scale: 1 },
      ],
    },
  ]);
});
