/*
 * Writes the style sheet of a tabular panel as one style element, with both fonts in it. Sizes
 * come from the layout's dpi and not the printer's, so that the browser draws at the scale that
 * findPanelLayout settled on. The selectors name classes that the table's markup has to carry, and
 * the families PanelRegular and PanelBold have to be the same in the faces and in the rules.
 */
import { base64 } from "../../../platform/base64";
import { element, type XmlElement } from "../../document/xml";
import type { Font } from "../../fonts/Font";
import type { PanelFonts } from "../panelFonts";
import { calculateTextSizes, type TextSize } from "../sizes";
import type { PanelLayout } from "./findPanelLayout";
import { getTypeSizes, INDENTS, LINE_HEIGHT } from "./typeSizes";
import type { TabularVariant } from "./variants";

/**
 * A font is encoded once for each Font object, and later panels share the result. The map is weak,
 * so an entry doesn't keep its font in memory.
 */
const sources = new WeakMap<Font, string>();

/** A drawing loads nothing, so its fonts lie in it. */
const embed = (family: string, font: Font): string => {
  const source = sources.get(font) ?? base64.encode(font.bytes ?? new Uint8Array());
  sources.set(font, source);
  return `@font-face { font-family: ${family}; src: url(data:font/ttf;base64,${source}); }`;
};

interface Styling {
  readonly variant: TabularVariant;
  readonly layout: PanelLayout;
  readonly fonts: PanelFonts;
  readonly invertColors: boolean;
}

export function generateTabularStyles({ variant, layout, fonts, invertColors }: Styling): XmlElement {
  const points = calculateTextSizes(layout.dpi);
  const { title, text, small, calories, caloriesValue } = getTypeSizes(variant);
  const color = invertColors ? "white" : "black";
  const bold = "font-family: PanelBold";
  // A rule is an element filled with the color. Padding or a line height could make it taller than
  // the height asked for.
  const rule = (height: TextSize) =>
    `height: ${points[height]}; padding: 0; background: ${color}; line-height: 0`;
  // When the footnote is below, its full width pushes it onto a line of its own, which needs the
  // wrapping; otherwise it is a column of one inch, dpi pixels, and must not wrap. The indents win
  // over the zero padding of td because a class outranks an element name.
  const rules: Readonly<Record<string, string>> = {
    ".root": `display: flex; flex-wrap: ${layout.isFootnoteBelow ? "wrap" : "nowrap"}; gap: ${points[6]}; box-sizing: border-box; max-height: 100%;
      padding: ${points[2]} ${points[3]}; border: ${points[1]} solid ${color}; overflow: hidden; color: ${color};
      font: ${points[text]}/${LINE_HEIGHT} PanelRegular`,
    table: "width: 100%; border-collapse: collapse; border-spacing: 0",
    "td, th": "padding: 0; font-weight: normal; vertical-align: baseline",
    ".declaration": "flex: none; white-space: nowrap",
    ".mainTitle": `${bold}; font-size: ${points[title]}`,
    ".lightRule": `border-bottom: ${points["1/2"]} solid ${color}`,
    ".perContainer": `font-size: ${points[text]}`,
    ".servingSizeCell, .caloriesPerServingTitle": bold,
    ".servingSize": `font-size: ${points[text]}`,
    ".caloriesTitle": `${bold}; font-size: ${points[calories]}`,
    ".caloriesValue": `${bold}; font-size: ${points[caloriesValue]}; text-align: right; vertical-align: middle`,
    ".nutrientTableSection": "flex: 1 1 0; min-width: 0",
    ".sideBySideTables": `display: flex; gap: ${points[6]}`,
    ".nutrientTable": "flex: 1 1 0; white-space: nowrap",
    ".nutrientTable th": `font-size: ${points[small]}`,
    ".l": "float: left",
    ".r": `float: right; ${bold}`,
    ".nutrientRow td": `border-bottom: ${points["1/4"]} solid ${color}`,
    ".singleIndent": `padding-left: ${points[INDENTS.singleIndent]}`,
    ".doubleIndent": `padding-left: ${points[INDENTS.doubleIndent]}`,
    ".sectionHeader": bold,
    ".medRule": rule("2"),
    ".heavyRule": rule("3"),
    ".dvBlurb": `flex: none; width: ${layout.isFootnoteBelow ? "100%" : `${layout.dpi}px`}; font-size: ${points[small]}`,
  };
  const sheet = Object.entries(rules).map(([selectors, style]) => `${selectors} { ${style}; }`);
  const faces = [embed("PanelRegular", fonts.regular), embed("PanelBold", fonts.bold)];
  return element("style", {}, [[...faces, ...sheet].join("\n")]);
}
