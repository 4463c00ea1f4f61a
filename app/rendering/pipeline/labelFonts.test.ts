/*
 * Checks which font a label gets when the company's fonts are present, missing, added later or
 * invalid. The tests put font files on the device and settings in the database, load them, and
 * then ask the font cache. That cache is emptied after each test, but the promise that ensureFonts
 * remembers is not.
 */
import { afterEach, expect, onTestFinished, test } from "vitest";
import { getFontPath } from "../../database/paths";
import { files } from "../../platform/files";
import { shippedFiles } from "../../platform/shippedFiles";
import { insert, leaveLocation, openLocation } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { clearFontCache, getFont } from "../fonts/fontCache";
import { ensureFonts, loadFonts, loadNewFonts } from "./labelFonts";

afterEach(clearFontCache);

const at = (name: string) => ({ uri: `https://files.kevra.example/fonts/${name}` });

test("fonts of the company come before ours of the same name, unless they are not there yet", async () => {
  await files.write(getFontPath("Slab.ttf"), await shippedFiles.load("OpenSans-Italic.ttf"));
  expect(
    await loadFonts({
      Slab: { normal: { 400: at("Slab.ttf"), 700: at("Slab.ttf") } },
      Mono: at("Slab.ttf"),
      OpenSans: at("missing.ttf"),
    }),
  ).toBe(false);
  // One missing file makes the result false, yet the fonts that could be read stay. Loading our
  // own fonts afterwards doesn't replace the company's Mono either.
  expect(getFont("Slab", 700)?.params).toEqual(["Slab", 700, "normal"]);
  expect(getFont("Mono")?.file.postscriptName).toBe(getFont("Slab")?.file.postscriptName);
  expect(getFont("OpenSans", 800)?.params).toEqual(["OpenSans", 800, "normal"]);
  expect(getFont("default")).toBe(getFont("OpenSans"));
});

test("a font's address leads to no other file of the device", async () => {
  // What follows the last slash is "..", and readSharedFont checks that name before it makes a
  // path of it.
  expect(await loadFonts({ Slab: { uri: "https://files.kevra.example/.." } })).toBe(false);
  expect(getFont("Slab")).toBe(getFont("default"));
});

test("a font that the company adds later is loaded too, as soon as its file is there", async () => {
  await openLocation();
  onTestFinished(leaveLocation);
  expect(await ensureFonts()).toBe(true);
  const [id, value] = [idOf("fonts"), JSON.stringify({ Script: at("Script.ttf") })];
  await insert("SharedConstant", [{ id, parentId: id, name: "FONTS", value, updateTime: 1, active: 1 }]);
  // A failed load forgets its promise. Otherwise the ensureFonts below would answer with this
  // false again and not look for the new file.
  expect(await loadNewFonts()).toBe(false);
  await files.write(getFontPath("Script.ttf"), await shippedFiles.load("OpenSans-Italic.ttf"));
  expect(await ensureFonts()).toBe(true);
  expect(getFont("Script")?.params).toEqual(["Script", 400, "normal"]);
});

// The first two values fail while the font sources are built, the third already when it is parsed.
// The last one takes the place of our family but has no faces.
test.each(["null", '{"Slab":null}', "{", '{"OpenSans":{"normal":{}}}'])(
  "labels have their texts also where the company's fonts are %s",
  async (value) => {
    await openLocation();
    onTestFinished(leaveLocation);
    const id = idOf("fonts");
    await insert("SharedConstant", [{ id, parentId: id, name: "FONTS", value, updateTime: 1, active: 1 }]);
    // Not ensureFonts, which could answer with the promise of an earlier test although the cache
    // has been emptied since.
    await loadNewFonts();
    expect(getFont("OpenSans", 800)?.params).toEqual(["OpenSans", 800, "normal"]);
  },
);
