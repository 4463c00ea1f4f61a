// Adds icons to the font that the browser loads: node scripts/addIcons.mjs thermometer snowflake
// Without names it only builds the font anew. All names: https://pictogrammers.com/library/mdi/
import { readFile, writeFile } from "node:fs/promises";
import { createRequire } from "node:module";
import subsetFont from "subset-font";

const source = (path) =>
  createRequire(import.meta.url).resolve(`@react-native-vector-icons/material-design-icons/${path}`);
const allGlyphs = JSON.parse(await readFile(source("glyphmaps/MaterialDesignIcons.json"), "utf8"));

const listPath = new URL("../app/components/icon/glyphs.json", import.meta.url);
/**
 * The icons of the list so far and those from the command line, each once.
 */
const names = [
  ...new Set([...Object.keys(JSON.parse(await readFile(listPath, "utf8"))), ...process.argv.slice(2)]),
];
/**
 * Checked before anything is written, so a misspelt name leaves list and font as they were.
 */
const unknown = names.filter((name) => !(name in allGlyphs));
if (unknown.length > 0) throw new Error(`No such icon: ${unknown.join(", ")}`);

/**
 * Sorted, so the list doesn't depend on the order in which icons were added.
 */
const glyphs = Object.fromEntries(names.toSorted().map((name) => [name, allGlyphs[name]]));
await writeFile(listPath, `${JSON.stringify(glyphs, null, 2)}\n`);
/**
 * The font keeps just the glyphs of these code points. `fromCodePoint` also takes those above
 * 65,535, which `fromCharCode` would cut off.
 */
const font = await subsetFont(
  await readFile(source("fonts/MaterialDesignIcons.ttf")),
  String.fromCodePoint(...Object.values(glyphs)),
  { targetFormat: "woff2" },
);
await writeFile(new URL("../assets/fonts/MaterialDesignIcons.woff2", import.meta.url), font);
console.log(`${names.length} icons, ${font.length} bytes`);
