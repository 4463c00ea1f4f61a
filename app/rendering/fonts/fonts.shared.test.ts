/*
 * Exercises the font cache, the measured height of a line and the outlines of texts, with font
 * files that ship with the application. The loaded families and the default are state of the
 * module, so they are cleared after each test; otherwise `loadFonts` would skip a family left over
 * from the test before.
 */
import { afterEach, expect, test } from "vitest";
import { shippedFiles } from "../../platform/shippedFiles";
import { joinLetters } from "../document/outline";
import { Font, parseFont } from "./Font";
import {
  clearFontCache,
  findClosestWeight,
  FontWeight,
  getFont,
  hasDefaultFont,
  loadFonts,
  setDefaultFont,
} from "./fontCache";
import { measureText, stringToPath } from "./stringToPath";

const italic = () => shippedFiles.load("OpenSans-Italic.ttf");
const mono = () => shippedFiles.load("RobotoMono-Regular.ttf");
const broken = new Uint8Array([1, 2, 3]);

afterEach(clearFontCache);

test.each([
  [[300, 600, 800], 400, 300],
  [[300, 600, 800], 200, 300],
  [[300, 600, 800], 500, 600],
  [[300, 600, 800], 700, 800],
  [[300, 600, 800], 900, 800],
  [[700], 100, 700],
])("of the weights %j the nearest to %i is %i", (weights, wanted, closest) => {
  // Up to 400 lighter weights come first, above it heavier ones. For 200 nothing is lighter, so
  // the infinite maximum of an empty list is passed over and 300 remains.
  expect(findClosestWeight(wanted, weights)).toBe(closest);
});

test("a font that is not there is replaced by the nearest one", async () => {
  expect(getFont("Open")).toBeUndefined();
  await loadFonts({ Open: { italic: { 400: italic } }, Mono: mono });

  // No normal style was loaded, so the first style that has fonts stands in, with its only weight.
  expect(getFont("Open", FontWeight.Bold)?.params).toEqual(["Open", 400, "italic"]);
  expect(getFont("Unknown")).toBe(getFont("Open"));
  // Does nothing for a name that isn't loaded; `Open` stays the default because it was listed
  // first.
  setDefaultFont("Unknown");
  expect(getFont("Unknown")).toBe(getFont("Open"));
  setDefaultFont("Mono");
  expect(getFont("Unknown")).toBe(getFont("Mono"));
});

test("a broken font is named, and the others are there", async () => {
  await expect(loadFonts({ Bad: broken, Mono: mono })).rejects.toThrow(/^Failed to load font Bad: [^,]+$/);
  // `Bad` was listed first but never loaded, and no other family becomes the default in its place.
  expect(hasDefaultFont()).toBe(false);
  expect(getFont("Mono")).toBeDefined();
  const loaded = getFont("Mono");
  // A family that is already there is filtered out before its source is read, so this doesn't
  // throw.
  await loadFonts({ Mono: broken });
  expect(getFont("Mono")).toBe(loaded);
});

test("a line has room for all letters of a font that has no accents", async () => {
  const { file, params } = parseFont(await shippedFiles.load("OpenSans-SemiBold.ttf"), [
    "Plain",
    400,
    "normal",
  ]);
  // Accented letters become a code point meant to have no glyph. The constructor leaves out glyph
  // 0, so `f` is the highest of the rest.
  const glyphsForString = (text: string) => file.glyphsForString(text.replace(/[^ -~]/g, "\uffff"));
  const plain = new Font(Object.assign(Object.create(file), { glyphsForString }), params);
  const [tall] = file.glyphsForString("f");
  expect(-plain.lineTop * file.unitsPerEm).toBe(tall?.bbox.maxY);
});

test("letters that a font lacks come from one that is loaded later", async () => {
  await loadFonts({ Mono: mono });
  const font = getFont("Mono");
  if (!font) throw new Error("There is no font");
  const draw = () => joinLetters(stringToPath("מרק", font, 20).path);
  const boxes = draw();
  await loadFonts({ Open: { italic: { 400: italic } } });
  // Font, text and size are the same as before, so a layout from the first call mustn't be used
  // again.
  expect(draw()).not.toEqual(boxes);
});

test("letters that no font has are written as what they stand for", async () => {
  await loadFonts({ Open: { italic: { 400: italic } } });
  const font = getFont("Open");
  if (!font) throw new Error("There is no font");
  const draw = (text: string) => joinLetters(stringToPath(text, font, 20).path);
  expect(draw("⅓\u202fcup sugar\u2011free")).toEqual(draw("1⁄3 cup sugar-free"));
});

test("texts have the same outlines everywhere", async () => {
  await loadFonts({ Open: { italic: { 400: italic } } });
  const font = getFont("Open");
  if (!font) throw new Error("There is no font");
  const { path, size, capline } = stringToPath("Käse 12/31", font, 20);
  // The sum stands for all 1033 numbers of the outline, so a moved point shows without storing
  // each.
  expect({
    size,
    capline,
    numbers: joinLetters(path).length,
    sum: joinLetters(path).reduce((sum, number) => sum + number, 0),
  }).toMatchInlineSnapshot(`
    {
      "capline": -14.27734375,
      "numbers": 1033,
      "size": {
        "x": 97.36328125,
        "y": 24.453125,
      },
      "sum": 14797.4814453125,
    }
  `);
  expect(measureText("Käse", font, 20).x + measureText(" 12/31", font, 20).x).toBeCloseTo(size.x);
});
