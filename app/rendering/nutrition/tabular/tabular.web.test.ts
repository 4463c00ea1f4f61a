/*
 * Draws each tabular format in four box sizes in a real browser and checks that its cells stay
 * inside the panel. findPanelLayout only reckons sizes from the fonts, so this is where its sums
 * meet the browser's own layout.
 */
import { beforeAll, expect, test } from "vitest";
import { drawPanel, loadPanelFonts } from "../../../testing/nutrition";
import { element, serializeXml } from "../../document/xml";
import { TABULAR_VARIANTS } from "./variants";

beforeAll(async () => {
  await loadPanelFonts();
});

const boxes = [
  [1200, 600],
  [812, 406],
  [600, 150],
  [400, 800],
] as const;

test.each(Object.keys(TABULAR_VARIANTS).flatMap((format) => boxes.map((box) => [format, box] as const)))(
  "%s fits into %j as the browser draws it",
  async (format, [width, height]) => {
    const { item } = drawPanel(format, [width, height]);
    const place = document.createElement("div");
    const svg = element("svg", { xmlns: "http://www.w3.org/2000/svg", width, height }, item && [item]);
    place.innerHTML = serializeXml(svg);
    document.body.append(place);
    // Until both faces are ready, the browser may measure with a fallback font, whose widths prove
    // nothing here.
    await document.fonts.load("10px PanelBold");
    await document.fonts.load("10px PanelRegular");
    const root = place.querySelector(".root") ?? expect.fail("There is no panel");
    const outer = root.getBoundingClientRect();
    for (const part of root.querySelectorAll("td, th, .dvBlurb")) {
      const { right, bottom } = part.getBoundingClientRect();
      expect(right).toBeLessThanOrEqual(outer.right);
      expect(bottom).toBeLessThanOrEqual(outer.bottom);
      // Both widths are rounded to whole pixels, hence the one to spare.
      expect(part.scrollWidth).toBeLessThanOrEqual(part.clientWidth + 1);
    }
    // A row that is too narrow has its percentage below.
    for (const row of root.querySelectorAll("th, .nutrientRow td")) {
      const [left, right] = Array.from(row.children, (part) => part.getBoundingClientRect().top);
      expect(right).toBe(left);
    }
    // The root hides its overflow, so content that is cut off shows only in scrollHeight.
    expect(root.scrollHeight).toBeLessThanOrEqual(root.clientHeight);
    place.remove();
  },
);
