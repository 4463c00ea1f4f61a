/*
 * Checks the nutrition panels in their vertical, linear and tabular layouts, partly through
 * drawPanel and partly through the builders behind it. The fonts live in a shared cache, so they
 * are loaded before each test and cleared after it. Vertical panels are checked by their blocks
 * and line widths, the linear one by its sentence and its origin, and tabular ones by the text
 * found under a class name. The helpers fail a test at once when the fonts or a drawn item are
 * missing.
 */
import { afterEach, beforeEach, describe, expect, it, test } from "vitest";
import { drawPanel, lasagna, loadPanelFonts, location } from "../../testing/nutrition";
import { type Issue, WarningType } from "../document/issues";
import { rotate } from "../document/transforms";
import {
  element,
  findElements,
  parseXml,
  serializeXml,
  type XmlElement,
  type XmlNode,
} from "../document/xml";
import { clearFontCache } from "../fonts/fontCache";
import { measureText } from "../fonts/stringToPath";
import { type Nutrient, NutritionFactsFormat } from "./facts";
import { snapOriginToNearestFullPixel } from "./linear/snapOrigin";
import { createNutrientsAndVitaminsList } from "./linear/words";
import { getPanelFonts } from "./panelFonts";
import { createHorizontalTable } from "./tabular/createHorizontalTable";
import { splitNutrientsEqually } from "./tabular/splitNutrientsEqually";
import { TABULAR_VARIANTS } from "./tabular/variants";
import { buildHeaderBlocks, buildNutrientBlocks, buildVitaminBlocks } from "./vertical/blocks";
import { consolidateWarnings } from "./warnings";

beforeEach(loadPanelFonts);
afterEach(clearFontCache);

const fonts = () => getPanelFonts() ?? expect.fail("There are no fonts");
const itemOf = ({ item }: { readonly item?: XmlElement }) => item ?? expect.fail("Nothing is drawn");
/**
 * The order of these rectangles matters, as the test of the line widths takes the first three for
 * frame, light rule and heavy rule.
 */
const rects = (item: XmlElement) =>
  findElements(item, ({ name }) => name === "rect").map(({ attributes }) => attributes);

test.each(Object.values(NutritionFactsFormat))("without fonts %s says so", (format) => {
  // The hook has just loaded the fonts, so they are removed again before drawing.
  clearFontCache();
  expect(drawPanel(format, [400, 800])).toEqual({
    errors: [{ type: "NoFontsLoaded", details: { location } }],
  });
});

test("a format or a value that nobody knows is told", () => {
  expect(drawPanel("Round", [400, 800]).warnings).toMatchObject([{ type: "UnknownNutritionFactsFormat" }]);
  // The empty data has no value, which is told before the format is looked at.
  expect(drawPanel("Linear", [400, 800], {}, { data: {} }).warnings).toMatchObject([
    { type: "MissingItemData" },
  ]);
});

test("many warnings of one kind become one", () => {
  const { MinFontSizeConstraintBroken, ContentDoesNotFit, BadSvgMarkup, FDAMinFontSizeBroken } = WarningType;
  const warn = (type: Issue["type"], solvedSize = 0): Issue => ({ type, details: { solvedSize } });
  // Equal kinds stand apart here, so merging can't depend on neighbours. Small type comes back
  // once under the FDA kind with the size 1, and ContentDoesNotFit loses its size and moves to the
  // end.
  const warnings = [
    warn(ContentDoesNotFit),
    warn(MinFontSizeConstraintBroken, 1),
    warn(BadSvgMarkup),
    warn(MinFontSizeConstraintBroken, 2),
    warn(ContentDoesNotFit),
  ];
  expect(consolidateWarnings(warnings, location)).toEqual([
    warn(BadSvgMarkup),
    { type: FDAMinFontSizeBroken, details: { location, solvedSize: 1 } },
    { type: ContentDoesNotFit, details: { location } },
  ]);
});

describe("a vertical panel", () => {
  it("fills its box, and says when its type is too small", () => {
    expect(drawPanel("Vertical", [800, 1600]).warnings).toEqual([]);
    expect(drawPanel("Vertical", [500, 1000]).warnings).toMatchObject([
      {
        type: "FDAMinFontSizeBroken",
        details: { location, message: expect.stringMatching(/vertical .* 6pt, .* to 5\.\d\dpt in order/) },
      },
    ]);
  });

  it("has heavier lines where it is low, and is white on black where that is wanted", () => {
    const linesOf = (height: number) => {
      const [frame, light, heavy] = rects(
        itemOf(drawPanel("Vertical", [600, height], {}, { invertColors: true })),
      );
      expect([frame?.stroke, light?.fill]).toEqual(["white", "white"]);
      // The heavy rule counts as 7 points high, so a seventh of it is one point in dots, and the
      // line widths can be compared at whatever scale the panel got.
      const point = Number(heavy?.height) / 7;
      return [frame?.["stroke-width"], light?.height].map((dots) =>
        Number((Number(dots) / point).toFixed(3)),
      );
    };
    expect(linesOf(800)).toEqual([1.5, 1]);
    // One dot less in height adds a point to both lines: 1.5 and 1 become 2.5 and 2.
    expect(linesOf(799)).toEqual([2.5, 2]);
  });

  const textOf = (blocks: ReturnType<typeof buildNutrientBlocks>) =>
    blocks.map((block) =>
      "separator" in block
        ? `${block.separator} ${block.margin}`
        : block.content.map(({ words }) => words.map(({ word }) => word).join(" ")).join(" | "),
    );

  it("indents what belongs to the nutrient above", () => {
    // The slice starts at Total Sugars. A rule is written with its margin, and the 16 before the
    // added sugars shows that the rule is indented along with its nutrient.
    expect(textOf(buildNutrientBlocks(lasagna.nutrients.slice(7), fonts()))).toEqual([
      "light 0",
      "Total Sugars 12g",
      "light 16",
      "Includes Added Sugars 10g | 20%",
      "light 0",
      "Protein 3g",
    ]);
  });

  it("leaves room between a long serving size and what stands before it", () => {
    const servingSize = "1 sandwich with sauce (340g)";
    const row = buildHeaderBlocks({ ...lasagna, servingSize }, fonts())[3] ?? expect.fail();
    const { bold } = fonts();
    // Both texts are measured in bold at size 10. What the row has beyond their sum is the gap,
    // expected to be 4.
    const widths = ["Serving size", servingSize].map((words) => measureText(words, bold, 10).x);
    expect(row.size.x - widths.reduce((sum, width) => sum + width)).toBeCloseTo(4);
  });

  it("has one or two vitamins in a line", () => {
    const vitamins = lasagna.vitamins.slice(0, 3);
    expect(textOf(buildVitaminBlocks(vitamins.slice(0, 1), fonts(), false))).toEqual([
      "Vitamin D 2mcg | 10%",
    ]);
    expect(textOf(buildVitaminBlocks(vitamins, fonts(), true))).toEqual([
      "Vit. D 2mcg 10% | • | Calcium 260mg 20%",
      "light 0",
      "Iron 8mg 45%",
    ]);
  });
});

describe("a linear panel", () => {
  it("is one sentence", () => {
    const phrases = createNutrientsAndVitaminsList(lasagna.nutrients, lasagna.vitamins, fonts());
    // Phrases are joined by spaces as words would be, so "Trans" and "Fat 0g,", which are two
    // phrases, read as one name.
    expect(phrases.map(([text]) => text).join(" ")).toBe(
      "Total Fat 8g (10% DV), Sat. Fat 1g (6% DV), Trans Fat 0g, Cholest. 0mg (0% DV), Sodium 160mg (8% DV), " +
        "Total Carb. 37g (15% DV), Fiber 4g (15% DV), Total Sugars 12g (Incl. 10g Added Sugars, 20% DV), " +
        "Protein 3g, Vit. D (10% DV), Calcium (20% DV), Iron (45% DV), Potas. (6% DV).",
    );
  });

  it("says when its type is too small", () => {
    expect(drawPanel("Linear", [800, 400]).warnings).toEqual([]);
    expect(drawPanel("LinearSmall", [300, 100]).warnings).toMatchObject([{ type: "FDAMinFontSizeBroken" }]);
  });

  test.each([
    [0, { x: 3, y: 4 }],
    [90, { x: 2, y: 4 }],
    [180, { x: 2, y: 4 }],
  ])("begins at a whole dot when its row is turned by %i degrees", (angle, place) => {
    // The whole 4 stays as it is in all three cases; 2.4 goes up to 3 unturned and down to 2 when
    // turned.
    expect(snapOriginToNearestFullPixel({ x: 2.4, y: 4 }, [rotate(angle)])).toEqual(place);
  });
});

describe("a tabular panel", () => {
  const textOf = (node: XmlNode): string =>
    typeof node === "string" ? node : node.children.map(textOf).join("");
  // The class attribute has to match as a whole, so an element with two classes is looked up by
  // both.
  const rowsOf = (table: XmlElement, className: string) =>
    findElements(table, ({ attributes }) => attributes.class === className).map(textOf);

  it("has full names and a footnote, or short ones", () => {
    const full = createHorizontalTable(lasagna, TABULAR_VARIANTS.Tabular);
    // Amount and percentage stand in neighbouring spans without a space, hence "4g15%".
    expect(rowsOf(full, "nutrientRow").slice(-4)).toEqual([
      "Dietary Fiber 4g15%",
      "Total Sugars 12g",
      "Includes Added Sugars 10g20%",
      "Protein 3g",
    ]);
    expect(rowsOf(full, "r")[0]).toBe("% Daily Value*");
    expect(rowsOf(full, "dvBlurb horizontalSection")).toHaveLength(1);
    expect(textOf(full)).toContain("Vitamin D 2mcg 10% • Calcium 260mg 20%");

    // Units in capitals show that the condensed table writes amounts in small letters.
    const nutrients = lasagna.nutrients.map((nutrient) => ({
      ...nutrient,
      unit: nutrient.unit.toUpperCase(),
    }));
    const short = createHorizontalTable({ ...lasagna, nutrients }, TABULAR_VARIANTS.TabularMicroCondensed);
    expect(rowsOf(short, "nutrientRow").slice(-2)).toEqual(["Incl.Added Sugars 10g20%", "Protein 3g"]);
    expect(rowsOf(short, "l doubleIndent")).toEqual([]);
    // The end of the pattern rules out a footnote after the vitamins.
    expect(textOf(short)).toMatch(/Vitamin D 10% • Calcium 20% • Iron 45% • Potassium 6%$/);
  });

  it("keeps its markup whatever people call things", () => {
    const servingSize = '1 <b>scoop & "bit"';
    const markup = serializeXml(itemOf(drawPanel("Tabular", [1200, 400], { servingSize })));
    // Reading the written markup back has to give the typed text, with its angle brackets,
    // ampersand and quotes.
    expect(textOf(element("g", {}, [parseXml(markup)]))).toContain(servingSize);
  });

  // H is a main nutrient and n one below it. The cut falls before an H near the middle, so no
  // nutrient is parted from its heading. In "HnnHnnHnn" 3 and 6 are equally far from the middle,
  // and the earlier one is expected. Where the sole H comes first, the cut is 0 and the first half
  // is empty.
  test.each([
    ["HnnHHHnnnH", 5],
    ["HnnHnnnHn", 3],
    ["HnnHnnHnn", 3],
    ["HnHnnnnnn", 2],
    ["Hnnnn", 0],
    ["H", 0],
    ["", 0],
  ])("splits %s at %i", (kinds, cut) => {
    const nutrients = Array.from(kinds).map((kind, at): Nutrient => {
      const rowType = kind === "H" ? "Header" : "NonHeader";
      // The position as name keeps nutrients of one kind apart in the comparison.
      return { name: String(at), quantity: 1, unit: "g", rowType };
    });
    expect(splitNutrientsEqually(nutrients)).toEqual([nutrients.slice(0, cut), nutrients.slice(cut)]);
  });
});
