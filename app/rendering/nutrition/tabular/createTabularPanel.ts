/*
 * Wraps an HTML panel in an SVG foreignObject of the item's full width and height. The layout is
 * worked out first, because its dpi sets the type sizes in the style sheet and also tells how far
 * the panel was scaled. The style sheet and the tables are siblings in one body, tied together by
 * class names.
 */
import { ErrorType } from "../../document/issues";
import type { ItemProperties, ItemRenderResult } from "../../document/results";
import { element } from "../../document/xml";
import type { Nutrition } from "../facts";
import { getPanelFonts } from "../panelFonts";
import { consolidateWarnings, createScaleWarnings } from "../warnings";
import { createHorizontalTable } from "./createHorizontalTable";
import { findPanelLayout } from "./findPanelLayout";
import { generateTabularStyles } from "./generateTabularStyles";
import type { TabularVariant } from "./variants";

const HTML = "http://www.w3.org/1999/xhtml";

/** Draws a panel with tables. They are HTML, which only a browser can draw. */
export function createTabularPanel(
  nutrition: Nutrition,
  variant: TabularVariant,
  { width, height, dpi: printerDpi, invertColors, location }: ItemProperties,
): ItemRenderResult {
  const fonts = getPanelFonts(variant.isCondensed);
  if (!fonts) return { errors: [{ type: ErrorType.NoFontsLoaded, details: { location } }] };
  const layout = findPanelLayout(nutrition, variant, fonts, { x: width, y: height }, printerDpi);
  const body = element("body", { xmlns: HTML, style: "margin: 0; height: 100%" }, [
    generateTabularStyles({ variant, layout, fonts, invertColors }),
    createHorizontalTable(nutrition, variant),
  ]);
  // A layout of 150 dpi on a 300 dpi printer passes 0.5 as the scale for the warnings.
  return {
    item: element("foreignObject", { width, height }, [body]),
    warnings: consolidateWarnings(
      createScaleWarnings(layout.dpi / printerDpi, location, "tabular"),
      location,
    ),
  };
}
