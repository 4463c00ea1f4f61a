/*
 * Runs whole labels through `labelToImage` and checks the picture, the issues and the saved layout
 * that come back. Labels are either the shipped-in sample "soup" with a changed template or small
 * sheets from `buildLabel`. Pictures are decoded to dots where size or position matters, and
 * compared as they are where two prints must be equal. The last test loads another font, which
 * changes what saved layouts are checked against, so the order of its steps counts.
 */
import { beforeAll, expect, test } from "vitest";
import { shippedFiles } from "../platform/shippedFiles";
import { driveClock } from "../testing/clock";
import { labelNamed } from "../testing/labels";
import { ItemType } from "./document/ItemType";
import { loadFonts } from "./fonts/fontCache";
import { labelToImage } from "./labelToImage";
import { ensureFonts } from "./pipeline/labelFonts";
import { decodePicture } from "./raster/decodePicture";
import { buildLabel, type SheetRow } from "./sheet/buildLabel";

driveClock();
// `labelToImage` waits for the fonts as well, so `ensureFonts` has to bear repeated calls.
beforeAll(ensureFonts);

const sizeOf = (png = "") => {
  const { width, height } = decodePicture(png);
  return [width, height];
};

test("the picture is what can be printed of the label, turned if wanted", async () => {
  const label = labelNamed("soup");
  // `printMargin` is set even when it isn't given: the undefined replaces a margin that the sample
  // may have, and the usual one applies.
  const withMargin = (size: object, printMargin?: object) => ({
    ...label,
    template: { ...label.template, ...size, printMargin },
  });
  const wide = await labelToImage({ label: withMargin({ width: 3, height: 1 }), dpi: 300 });
  // The usual margin of 0.05 goes off on both sides: (3 - 0.1) * 300 = 870 dots wide and (1 - 0.1)
  // * 300 = 270 high.
  expect(sizeOf(wide.png)).toEqual([870, 270]);
  expect(wide).toMatchObject({ size: { width: 3, height: 1 }, printMargin: { top: 0.05, left: 0.05 } });
  const turned = await labelToImage({
    label: withMargin({ width: 3, height: 1 }),
    dpi: 300,
    transpose: true,
  });
  // Only the picture is turned. The margins are taken off before that, so the same two numbers
  // change places.
  expect(sizeOf(turned.png)).toEqual([270, 870]);
  // A margin of 0 counts as the usual one, as it does for printers.
  const continuous = withMargin({ width: 2, height: null }, { top: 0, right: 0.25, bottom: 0.25, left: 0 });
  const { png, printMargin } = await labelToImage({ label: continuous, dpi: 200 });
  // Without a height, the width stands in for it. Across, 2 - 0.05 - 0.25 = 1.7, and down the
  // same, so both sides have 1.7 * 200 = 340 dots.
  expect(sizeOf(png)).toEqual([340, 340]);
  expect(printMargin).toEqual({ top: 0.05, right: 0.25, bottom: 0.25, left: 0.05 });
});

test("the lower left corner of a turned label is its upper left one", async () => {
  // A black square that fills its own drawing, so each dot of the scaled picture is black and one
  // probe inside it is enough.
  const corner = '<svg width="10" height="10"><rect width="10" height="10"/></svg>';
  const label = buildLabel({
    height: 1,
    columns: [
      {
        rows: [
          { items: [] },
          {
            items: [
              [ItemType.Svg, { input: corner }],
              [ItemType.Text, { input: " " }],
            ],
          },
        ],
      },
    ],
  });
  const { png = "" } = await labelToImage({ label, dpi: 100, transpose: true });
  const { width, darkness } = decodePicture(png);
  // `darkness` holds one number for each dot, row after row, and 255 is full black.
  const isBlack = (x: number, y: number) => darkness[y * width + x] === 255;
  expect(width).toBe(90);
  // In the turned picture, x counts up from the label's lower edge and y from its left one. The
  // probes are therefore the lower left corner, the place above it near the upper edge, and a
  // place further right along the lower edge.
  expect([isBlack(5, 50), isBlack(85, 50), isBlack(5, 150)]).toEqual([true, false, false]);
});

test("a failure stands in the result, and what is wrong with one item stops no other", async () => {
  const label = labelNamed("soup");
  // A version far above the current one makes the translation of the template throw, which ends
  // the whole print.
  const newer = { ...label, template: { ...label.template, glyphor: "99.0.0" } };
  const { png, err, size } = await labelToImage({ label: newer, dpi: 203 });
  expect(png).toBeUndefined();
  expect(err?.message).toBe("translateGlyphorTemplate -> label version newer than current glyphor version");
  // The size is put together before anything can throw in the drawing, so a failed print still has
  // it.
  expect(size).toEqual({ width: 2, height: 1 });

  // The first item is sound. Each of the others has its own fault: a kind that can't be drawn, a
  // formula that breaks off, and letters where the barcode needs something it can encode.
  const items = [
    [ItemType.Text, { input: "Use" }],
    [ItemType.SelectInput, { label: "Shelf" }],
    [ItemType.Text, { input: "=1 +" }],
    [ItemType.Barcode, { input: "no number" }],
  ] as const;
  const faulty = buildLabel({ columns: [{ rows: [{ items }] }] });
  const { inkvelIssues, ...image } = await labelToImage({ label: faulty, dpi: 203 });
  // A picture still comes out, because these faults are reported as issues and don't end in `err`.
  expect(image.png).toBeDefined();
  expect(inkvelIssues.map(({ type }) => type)).toEqual([
    "FormulaEvaluationError",
    "UnknownItemType",
    "BarcodeCreationError",
  ]);
});

test("a text that nobody could read is told, unless its row wants it that small", async () => {
  // Nine repeats make 171 characters, which fit the label only in very small letters.
  const issuesOf = async (row: Partial<SheetRow>) => {
    const items = [[ItemType.Text, { input: "Keep refrigerated. ".repeat(9) }]] as const;
    const label = buildLabel({ columns: [{ rows: [{ ...row, items }] }] });
    return (await labelToImage({ label, dpi: 300 })).inkvelIssues;
  };
  // `toMatchObject` also compares the length of an array, so this has to be the only issue.
  expect(await issuesOf({ minFontHandling: "errorBlockPrinting" })).toMatchObject([
    { type: "MinFontSizeConstraintBroken", details: { minFontHandling: "errorBlockPrinting" } },
  ]);
  // With such a low `maxFont` the row itself asks for small letters, so there is nothing to tell.
  expect(await issuesOf({ maxFont: 3 })).toEqual([]);
});

test("letters that no font has are told, also from a saved layout, and no others", async () => {
  const items = (texts: readonly string[]) =>
    texts.map((input) => [ItemType.Text, { input: `${input} ` }] as const);
  // Accents, fractions and other scripts that the fonts do have, mixed with characters that leave
  // no mark: a combining accent, a soft hyphen, joiners, a byte order mark and a line break. None
  // of them may be reported as missing.
  const printed = "Cafe\u0301 Phở ½ ⅓ 32° €5 soft\u00adhyphen a\u200db\u2060c\ufeff\r\n Борщ Ωμέγα שָׁלוֹם";
  const label = buildLabel({
    columns: [{ rows: [{ items: items([printed]) }, { items: items(["12/31 トマト", "Tomato 🍅"]) }] }],
  });
  const { inkvelIssues, cache } = await labelToImage({ label, dpi: 300 });
  // One issue covers both items. The letters come in the order they appear and each once: the
  // second ト of トマト isn't repeated.
  const missing = { type: "MissingLetters", details: { value: "トマ🍅" } };
  expect(inkvelIssues).toMatchObject([missing]);
  const saved = { ...label, templateVars: { cache } };
  // This print finds its layout in the cache, and the missing letters must be told all the same.
  expect((await labelToImage({ label: saved, dpi: 300 })).inkvelIssues).toMatchObject([missing]);
});

test("texts keep their layout for the next print, unless something else is another than it was", async () => {
  const label = buildLabel({
    columns: [{ rows: [{ wrap: true, items: [[ItemType.Text, { input: "Use first" }]] }] }],
  });
  const { cache, png } = await labelToImage({ label, dpi: 203 });
  expect(cache).toBeDefined();
  // Here the variables are JSON text, while other tests pass them as an object. Both forms have to
  // work.
  const saved = { ...label, templateVars: JSON.stringify({ cache }) };
  const again = await labelToImage({ label: saved, dpi: 203 });
  expect(again).toMatchObject({ png });
  // No cache comes back when the saved layout was used unchanged, so there is nothing new to
  // store.
  expect(again.cache).toBeUndefined();

  const sharper = await labelToImage({ label: saved, dpi: 300 });
  expect(sharper.cache).toBeDefined();
  // A layout made for 203 dpi must leave no trace at 300: the picture equals one printed without
  // any saved layout.
  expect(sharper.png).toBe((await labelToImage({ label, dpi: 300 })).png);
  // Another id or another size is enough to make the saved layout foreign.
  for (const change of [{ id: "next version" }, { width: 3, height: 2 }]) {
    const changed = { ...saved, template: { ...label.template, ...change } };
    expect((await labelToImage({ label: changed, dpi: 203 })).cache).toBeDefined();
  }
  // The rows are not even in the right form, so this passes only if the version is compared before
  // they are read.
  const older = {
    ...label,
    templateVars: { cache: { ...cache, appVersion: "0.0.1", rows: "of another kind" } },
  };
  expect(await labelToImage({ label: older, dpi: 203 })).toMatchObject({ png, cache });

  // One more font changes the version of the fonts, and `saved` no longer fits. This stays at the
  // end, since the checks above need the fonts as they were.
  await loadFonts({ Later: () => shippedFiles.load("OpenSans-Italic.ttf") });
  expect((await labelToImage({ label: saved, dpi: 203 })).cache).toBeDefined();
});
