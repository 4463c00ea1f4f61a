// Draws the pictures of the application that Android and iOS want from its icon: node scripts/drawIcons.mjs
import { readFile } from "node:fs/promises";
import { chromium } from "playwright-core";
import { provideBrowser } from "./tools.mjs";

const icon = await readFile("assets/public/icon.svg", "utf8");
const BACKGROUND = /<rect.*\/>/;

/** Each with the part of the icon that it shows, and its width in dots. */
const PICTURES = {
  // The systems cut the corners themselves.
  icon: { svg: icon.replace(/ rx="\d+"/, ""), part: "0 0 512 512", width: 1024 },
  // Android moves the sign over its background, and shows the middle two thirds.
  sign: { svg: icon.replace(BACKGROUND, ""), part: "-128 -128 768 768", width: 1024 },
  notification: { svg: icon.replace(BACKGROUND, ""), part: "80 80 352 352", width: 96 },
};

const browser = await chromium.launch({ executablePath: await provideBrowser() });
const page = await browser.newPage();
for (const [name, { svg, part, width }] of Object.entries(PICTURES)) {
  await page.setViewportSize({ width, height: width });
  await page.setContent(`<style>body { margin: 0 }</style>${svg.replace("0 0 512 512", part)}`);
  await page.screenshot({ path: `assets/icon/${name}.png`, omitBackground: true });
}
await browser.close();
