import { readdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { expect, test } from "vitest";

const application = fileURLToPath(new URL("../dist/web", import.meta.url));

/** Inside scripts and styles, where no file of theirs is to be seen. */
const WITHIN = ["MaterialDesignIcons", "react-dom", "workbox-core", "zxing-wasm"];

test("the list of licenses has what workers are made of, too, and the fonts", () => {
  const list = readFileSync(`${application}/licenses.md`, "utf8");
  const fonts = readdirSync(`${application}/assets`).filter((name) => /\.(ttf|woff2)$/.test(name));
  const families = new Set(fonts.map((name) => name.replace(/[-_].*/, "")));
  expect([...families]).toContain("OpenSans");
  const titles = (list.match(/^## .*/gm) ?? []).join("\n");
  expect([...families, ...WITHIN].filter((name) => !titles.includes(name))).toEqual([]);
  expect(list.match(/^## .*\n+(?=## |$(?![^]))/gm)).toBeNull();
});
