/*
 * Turns a label template, as an object or as JSON text, into an `svg` tree measured in the
 * target's dots. Control goes down from label to section, column, row and item; sections, columns
 * and rows derive their box from the one around them and pass it on. Position is recorded twice:
 * in the `transform` of each group, which nests in the drawing, and in the transforms of the box,
 * which add up from the label. An id without an entry in the layout draws nothing, and the rest
 * goes on.
 */
import gt from "semver/functions/gt";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { applyBorders } from "./borders";
import { deriveColumnLayout } from "./columnLayout";
import { ItemType } from "./ItemType";
import { HorizontalAlign } from "./results";
import type { LayoutElement, TemplateDocument, TemplateItem } from "./template";
import { toTransformText, type TransformOperation, translate } from "./transforms";
import { element, type XmlElement } from "./xml";

/** The version of this renderer. Templates made for a newer one are refused. */
const GLYPHOR_VERSION = "2.8.6";

/** The smallest height of text that can be read on paper, in dots of the usual printers. */
const DEFAULT_MIN_FONT_SIZE = 10;

interface Target {
  /** Dots per inch. */
  readonly dpi: number;
}

interface Source extends Pick<TemplateDocument, "layout" | "font"> {
  /** Templates give heights of text and widths of lines in dots of the usual printers. */
  readonly dotScale: number;
}

/** A part of the label: its size in dots, and the way from its coordinates to those of the label. */
interface Box {
  readonly width: number;
  readonly height: number;
  /**
   * Counted from the label, outermost first, so the steps of the surrounding parts are included. A
   * group in the drawing gets only its own step, since nesting adds the others.
   */
  readonly transforms: readonly TransformOperation[];
  /** White on black. */
  readonly invertColors: boolean;
}

interface Ids {
  readonly "gphr-sectionId": string;
  readonly "gphr-columnId": string;
  readonly "gphr-rowId": string;
}

type Elements = Readonly<Record<string, LayoutElement | undefined>>;

/** Where an element begins, in percent: the sum of the sizes before it. */
function getOffset(id: string, order: readonly string[], elements: Elements): number {
  const at = order.indexOf(id);
  // With sizes 20, 30 and 50 the third element begins at 50. A derived size goes before the
  // template's own. For an id that isn't in the order, `slice` takes the whole list, which gives
  // the sum of all sizes.
  return order
    .slice(0, at < 0 ? undefined : at)
    .reduce((sum, before) => sum + (elements[before]?.derivedSize ?? elements[before]?.size ?? 0), 0);
}

/**
 * Callers round a summed offset instead of adding rounded sizes, so that errors don't pile up:
 * three rows of 33.3 percent in 100 dots begin at 0, 33 and 67, not at 66.
 */
const toPixels = (percent: number, total: number): number => Math.round((percent / 100) * total);

/** The box of a part within another one. */
const getInnerBox = (
  outer: Box,
  { invertColors = false }: Pick<LayoutElement, "invertColors">,
  size: Pick<Box, "width" | "height">,
  transforms: readonly TransformOperation[],
): Box => ({
  width: size.width,
  height: size.height,
  transforms: [...outer.transforms, ...transforms],
  invertColors: outer.invertColors || invertColors,
});

function drawBox(
  { width, height, invertColors }: Box,
  transforms: readonly TransformOperation[],
  { border, ...layout }: LayoutElement,
  { dotScale }: Source,
  content: readonly XmlElement[],
  attributes: XmlElement["attributes"] = {},
): XmlElement {
  const black = element("rect", { width: "100%", height: "100%", fill: "black" });
  // Only the part that sets the inversion itself paints black, since the parts within it already
  // lie on that ground. The black comes first because later children cover earlier ones. The inner
  // `svg` gives the rectangle's 100% a box to refer to; without it the black would take the size
  // of the label.
  const children = layout.invertColors ? [element("svg", { width, height }, [black]), ...content] : content;
  const transform = toTransformText(transforms);
  const group = element("g", { ...attributes, ...(transform && { transform }) }, children);
  const scaled = border && {
    ...border,
    top: (border.top ?? 0) * dotScale,
    right: (border.right ?? 0) * dotScale,
    bottom: (border.bottom ?? 0) * dotScale,
    left: (border.left ?? 0) * dotScale,
    dash: (border.dash ?? 0) * dotScale,
    gap: (border.gap ?? 0) * dotScale,
  };
  return applyBorders(group, width, height, scaled, invertColors);
}

function translateItem(
  id: string,
  { type, font, fontWeight, fontStyle, minFont }: TemplateItem,
  { x, width, height, invertColors }: Omit<Box, "transforms"> & { readonly x: number },
  maxFont: number | undefined,
  ids: Ids,
  source: Source,
): XmlElement {
  const family = font ?? source.font;
  // The default never exceeds the largest size: with `maxFont` 8 it is 8, with 24 or none it is
  // 10. A `minFont` of 0 counts as not given.
  const smallest = minFont || Math.min(DEFAULT_MIN_FONT_SIZE, maxFont || DEFAULT_MIN_FONT_SIZE);
  return element("item", {
    id,
    type,
    x,
    width,
    height,
    ...ids,
    ...(invertColors && { invertColors: "true" }),
    ...(family && { font: family }),
    ...(fontWeight && { "font-weight": fontWeight }),
    ...(fontStyle && { "font-style": fontStyle }),
    ...(maxFont && { "max-font-height": maxFont * source.dotScale }),
    "min-font-height": smallest * source.dotScale,
  });
}

function translateRow(
  column: Box,
  order: readonly string[],
  ids: Ids,
  source: Source,
): readonly XmlElement[] {
  const { rows, items } = source.layout;
  const row = rows[ids["gphr-rowId"]];
  if (!row) return [];
  const transforms = [translate(0, toPixels(getOffset(ids["gphr-rowId"], order, rows), column.height))];
  const size = { width: column.width, height: toPixels(row.size, column.height) };
  const box = getInnerBox(column, row, size, transforms);
  // All places are equally wide and not rounded: 400 dots for three items give 133.33 each. The 1
  // keeps a row without items from dividing by zero.
  const width = box.width / Math.max(1, row.order.length);
  const places = row.order.flatMap((id, at) => {
    const item = items[id];
    // An empty or unknown item is left out but keeps its room, because `x` comes from the position
    // in `order`: if the second of those three is empty, the third still begins at 266.67.
    if (!item || item.type === ItemType.Empty) return [];
    return translateItem(id, item, { ...box, x: at * width, width }, row.maxFont, ids, source);
  });
  return [
    drawBox(box, transforms, row, source, places, {
      "gphr-type": "row",
      align: row.align === "Left" || row.align === "Right" ? row.align : HorizontalAlign.Center,
      ...(row.wrap && { wrap: "true" }),
      ...(row.minFontHandling && { "min-font-handling": row.minFontHandling }),
      "data-all-transforms": toTransformText(box.transforms),
    }),
  ];
}

function translateColumn(
  section: Box,
  order: readonly string[],
  ids: Omit<Ids, "gphr-rowId">,
  source: Source,
): readonly XmlElement[] {
  const { columns } = source.layout;
  const column = columns[ids["gphr-columnId"]];
  if (!column) return [];
  const place = deriveColumnLayout({
    columnWidth: column.size,
    columnOffset: getOffset(ids["gphr-columnId"], order, columns),
    rotationDeg: column.rotation ?? 0,
    totalWidthPx: section.width,
    totalHeightPx: section.height,
    sectionHeightRatio: 1,
  });
  const box = getInnerBox(section, column, place, place.transforms);
  // A percentage of the column's own width as placed, not of the section's: at 200 dots, 5 percent
  // left and 10 right take 10 and 20, which leaves 170 for the rows.
  const left = toPixels(column.padding?.left ?? 0, box.width);
  const right = toPixels(column.padding?.right ?? 0, box.width);
  const padding = left ? [translate(left, 0)] : [];
  // The empty settings leave the inversion as inherited. The same step goes into this box and into
  // the group around the rows; if they differed, `data-all-transforms` would no longer say where a
  // row is drawn.
  const inner = getInnerBox(box, {}, { width: box.width - left - right, height: box.height }, padding);
  const rows = column.order.flatMap((rowId) =>
    translateRow(inner, column.order, { ...ids, "gphr-rowId": rowId }, source),
  );
  const content = left ? [element("g", { transform: toTransformText(padding) }, rows)] : rows;
  return [drawBox(box, place.transforms, column, source, content)];
}

function translateSection(label: Box, id: string, source: Source): readonly XmlElement[] {
  const { order, sections } = source.layout;
  const section = sections[id];
  if (!section) return [];
  const top = toPixels(getOffset(id, order, sections), label.height);
  const transforms = top ? [translate(0, top)] : [];
  const size = { width: label.width, height: toPixels(section.size, label.height) };
  const box = getInnerBox(label, section, size, transforms);
  const above = toPixels(section.padding?.top ?? 0, box.height);
  const below = toPixels(section.padding?.bottom ?? 0, box.height);
  const padding = above ? [translate(0, above)] : [];
  const inner = getInnerBox(box, {}, { width: box.width, height: box.height - above - below }, padding);
  const columns = section.order.flatMap((columnId) =>
    translateColumn(inner, section.order, { "gphr-sectionId": id, "gphr-columnId": columnId }, source),
  );
  const content = above ? [element("g", { transform: toTransformText(padding) }, columns)] : columns;
  return [drawBox(box, transforms, section, source, content)];
}

/** The label without its values: rows, each with a place for every item. */
function parseTemplate({ size, layout, font }: TemplateDocument, { dpi }: Target): XmlElement {
  const width = Math.round(size.width * dpi);
  // A template without a height, or with 0, becomes a square. Sizes are in inches: 2 by 1 at 300
  // dots per inch gives 600 by 300.
  const height = Math.round((size.height || size.width) * dpi);
  const source = { layout, font, dotScale: dpi / DEFAULT_PRINT_DPI };
  const label = { width, height, transforms: [], invertColors: false };
  return element(
    "svg",
    { xmlns: "http://www.w3.org/2000/svg", width, height, viewBox: `0 0 ${width} ${height}` },
    layout.order.flatMap((id) => translateSection(label, id, source)),
  );
}

/** Throws for a template that this renderer is too old for, or that cannot be read. */
export function translateGlyphorTemplate(
  template: TemplateDocument | string | null | undefined,
  target: Target,
): XmlElement {
  // An empty text ends here too, before `JSON.parse` sees it.
  if (!template) throw new Error("translateGlyphorTemplate -> missing 'options.template'");
  const read = typeof template === "string" ? (JSON.parse(template) as TemplateDocument) : template;
  // Compares the parts as numbers: "2.10.0" is newer than "2.8.6", though as text it would sort
  // before it. The same version passes, and so does a template that names none.
  if (read.glyphorVersion && gt(read.glyphorVersion, GLYPHOR_VERSION))
    throw new Error("translateGlyphorTemplate -> label version newer than current glyphor version");
  return parseTemplate(read, target);
}
