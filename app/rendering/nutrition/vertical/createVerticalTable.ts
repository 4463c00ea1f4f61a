/*
 * Draws a vertical panel as SVG at the largest scale that fits its box. The blocks are measured in
 * points first; their total and the edges give one scale, which then applies to texts, rules and
 * margins alike. The footnote is counted in the total with an assumed shape, but drawn after the
 * blocks, broken into lines for the room that is left below them.
 */
import { addBelow, alignIn, scaleSize, type Size, ZERO } from "../../document/geometry";
import { ErrorType, type Issue, type ItemLocation } from "../../document/issues";
import { HorizontalAlign, type ItemRenderResult, VerticalAlign } from "../../document/results";
import { toTransformText, translate } from "../../document/transforms";
import { element, type XmlElement } from "../../document/xml";
import { layOutLine, renderScalableGroups } from "../../text/renderScalableGroups";
import { organizeWordsIntoGroups } from "../../text/words";
import type { Nutrition } from "../facts";
import { getPanelFonts, type PanelFonts } from "../panelFonts";
import { fontSizeToPixelsForPrinter } from "../sizes";
import { consolidateWarnings, createScaleWarnings } from "../warnings";
import {
  type Block,
  buildDvExplanationBlock,
  buildHeaderBlocks,
  buildNutrientBlocks,
  buildSeparatorBlock,
  buildVitaminBlocks,
  measureWords,
  type PanelLine,
  VERTICAL_SCALARS,
} from "./blocks";

interface VerticalPanel {
  readonly nutrition: Nutrition;
  /** The size of the panel's box, in dots. */
  readonly size: Size;
  readonly printerDpi: number;
  readonly location: ItemLocation;
  /** Two vitamins in one line. */
  readonly condenseVitamins?: boolean;
  readonly useCondensedFont?: boolean;
  readonly invertColors?: boolean;
}

const { lines, padding } = VERTICAL_SCALARS;

/** A lower panel is drawn with heavier lines, since it is likely to be scaled down. */
const SMALL_HEIGHT = 800;
/**
 * Only these two get heavier; the medium and heavy rules stay as in VERTICAL_SCALARS.
 */
const SMALL_LINES = { border: 2.5, light: 2 };

/**
 * The footnote isn't among these, since its lines can only be broken once the final width is
 * known.
 */
const buildAllBlocks = (
  { nutrition, condenseVitamins = false }: VerticalPanel,
  fonts: PanelFonts,
): readonly Block[] => [
  ...buildHeaderBlocks(nutrition, fonts),
  ...buildNutrientBlocks(nutrition.nutrients, fonts),
  buildSeparatorBlock("heavy"),
  ...buildVitaminBlocks(nutrition.vitamins, fonts, condenseVitamins),
  buildSeparatorBlock("medium"),
];

/** A column of texts and rules, as large as its box allows. */
export function createVerticalTable(panel: VerticalPanel): ItemRenderResult {
  const { size, printerDpi, location, useCondensedFont, invertColors = false } = panel;
  const fonts = getPanelFonts(useCondensedFont);
  if (!fonts) return { errors: [{ type: ErrorType.NoFontsLoaded, details: { location } }] };

  const blocks = buildAllBlocks(panel, fonts);
  const footnote = buildDvExplanationBlock(fonts);
  const { border, light } = size.y < SMALL_HEIGHT ? SMALL_LINES : lines;
  const edge = border + padding.outerEdge;
  const natural = [...blocks, footnote].map((block) => block.size).reduce(addBelow, ZERO);
  const point = fontSizeToPixelsForPrinter(1, printerDpi);
  // Above the first block only the border is kept free, below the last one the padding too.
  const needed = scaleSize({ x: natural.x + 2 * edge, y: natural.y + border + edge }, point);
  // A need of 400 by 800 dots in a box of 800 by 1200 gives the smaller of 2 and 1.5, so the panel
  // grows by half. The spare width still goes to the rules and to the gap between left and right
  // texts.
  const scale = Math.min(size.x / needed.x, size.y / needed.y);

  /** The number of dots for each point of this panel. */
  const fontScalar = point * scale;
  const color = invertColors ? "white" : "black";
  const width = size.x - 2 * edge * fontScalar;
  const origin = { x: edge * fontScalar, y: border * fontScalar };

  // Takes only the vertical place from alignIn, since layOutLine gets the width and hAlign for the
  // horizontal one.
  const drawLine = ({ words, hAlign, vAlign }: PanelLine, top: number, height: number): XmlElement => {
    const lineSize = scaleSize(measureWords(words), fontScalar);
    const { y } = alignIn({ x: width, y: height }, lineSize, hAlign, vAlign);
    const measured = words.map((word) => ({ ...word, fontParams: word.font.params, size: ZERO }));
    const drawn = layOutLine({ words: measured, size: lineSize }, fontScalar, {
      width,
      hAlign,
      invertColors,
    });
    return element("g", { transform: toTransformText([translate(origin.x, top + y)]) }, drawn);
  };

  const drawn: XmlElement[] = [];
  // Moves down by the full height of each block. These are the heights that were summed for the
  // scale, so the two have to stay in step.
  let top = origin.y;
  for (const block of blocks) {
    const height = block.size.y * fontScalar;
    if ("separator" in block) {
      const { separator, margin } = block;
      // The room for a rule stays as it was measured: a light one of 2 points, drawn in its 5,
      // leaves 1 below it instead of 2.
      const thickness = separator === "light" ? light : lines[separator];
      drawn.push(
        element("rect", {
          fill: color,
          x: origin.x + margin * fontScalar,
          y: top + padding.betweenLines * fontScalar,
          width: width - margin * fontScalar,
          height: thickness * fontScalar,
        }),
      );
    } else drawn.push(...block.content.map((line) => drawLine(line, top, height)));
    top += height;
  }

  // The footnote gets all the height that is left, which is more than its assumed rectangle when
  // the width decided the scale.
  const bottom = size.y - edge * fontScalar;
  const explanation = drawFootnote(footnote, { x: width, y: bottom - top }, fontScalar, point, panel);
  if (explanation.item)
    drawn.push(element("g", { transform: toTransformText([translate(origin.x, top)]) }, [explanation.item]));

  const frame = element("rect", {
    "fill-opacity": 0,
    stroke: color,
    "stroke-width": border * fontScalar,
    width: size.x,
    height: size.y,
  });
  const warnings: readonly Issue[] = [
    ...createScaleWarnings(scale, location, "vertical"),
    ...(explanation.warnings ?? []),
  ];
  return { item: element("g", {}, [frame, ...drawn]), warnings: consolidateWarnings(warnings, location) };
}

/**
 * Breaks the footnote into lines within the room given. The upper limit for its type is the
 * panel's own scale, and the lower one is a point at the printer's resolution.
 */
function drawFootnote(
  block: Block,
  { x: width, y: height }: Size,
  fontScalar: number,
  minFontSize: number,
  { location, invertColors = false }: VerticalPanel,
): ItemRenderResult {
  // Block also covers rules, so the content has to be checked for; a rule would give no words.
  const words = "content" in block ? block.content.flatMap((line) => line.words) : [];
  const groups = organizeWordsIntoGroups(
    words.map((word) => ({
      ...word,
      fontParams: word.font.params,
      size: ZERO,
      maxFontSize: 0,
      minFontSize,
      location,
    })),
    true,
  );
  return renderScalableGroups(
    groups,
    {
      width,
      height,
      hAlign: HorizontalAlign.Left,
      vAlign: VerticalAlign.Top,
      wrapWords: true,
      minFontHeight: minFontSize,
      maxFontHeight: fontScalar,
      invertColors,
    },
    location,
  );
}
