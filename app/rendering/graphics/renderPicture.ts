import { alignIn, scaleSize, type Size } from "../document/geometry";
import { WarningType } from "../document/issues";
import {
  HorizontalAlign,
  type ItemProperties,
  type ItemRenderer,
  type ItemRenderResult,
  VerticalAlign,
} from "../document/results";
import { element, parseXml, type XmlElement } from "../document/xml";
import { drawBadImage, drawMissingImage } from "./placeholders";

const UNKNOWN_SIZE = { width: 10, height: 10 };

/** The size that a picture gives for itself, of which only the proportion counts. */
export function determineItemDimensions(
  width: string | number = "",
  height: string | number = "",
  viewBox: string | number = "",
): { readonly width: number; readonly height: number } {
  const [ownWidth, ownHeight] = [width, height].map((length) => String(length).replace(/[^\d.]/g, ""));
  if (ownWidth && ownHeight) return { width: Number(ownWidth), height: Number(ownHeight) };
  const [, , boxWidth, boxHeight] = String(viewBox).match(/\d+\.?\d*|\.\d+/g) ?? [];
  return boxWidth && boxHeight ? { width: Number(boxWidth), height: Number(boxHeight) } : UNKNOWN_SIZE;
}

const scaleToFitAspect = (size: Size, box: Size): Size =>
  scaleSize(size, Math.min(box.x / size.x, box.y / size.y));

/** Ignores percentages, which say nothing about a picture's proportion. */
const readOwnLength = (length: string | number | undefined) =>
  String(length).trim().endsWith("%") ? undefined : length;

const isPlainLength = (length: string | number | undefined) => /^[\d.]+(px)?$/.test(String(length));

/** The picture's view box, or one made from its size. Without it, the picture would be cut in place of being scaled. */
function findViewBox({ width, height, viewBox }: XmlElement["attributes"]): XmlElement["attributes"] {
  if (viewBox !== undefined || !isPlainLength(width) || !isPlainLength(height)) return {};
  return { viewBox: `0 0 ${parseFloat(String(width))} ${parseFloat(String(height))}` };
}

function drawPicture(properties: ItemProperties, hAlign: HorizontalAlign): ItemRenderResult {
  const { data, width, height, location } = properties;
  if (data.isHidden) return { item: element("svg") };
  if (typeof data.value !== "string" || data.value === "") return { item: drawMissingImage(properties) };
  try {
    const picture = parseXml(data.value);
    const { attributes } = picture;
    const natural = determineItemDimensions(
      readOwnLength(attributes.width),
      readOwnLength(attributes.height),
      attributes.viewBox,
    );
    const box = { x: width, y: height };
    const size = scaleToFitAspect({ x: natural.width, y: natural.height }, box);
    const place = alignIn(box, size, hAlign, VerticalAlign.Center);
    const frame = { ...findViewBox(attributes), width: size.x, height: size.y, ...place };
    return { item: { ...picture, attributes: { ...attributes, ...frame } } };
  } catch {
    return {
      item: drawBadImage(properties),
      warnings: [{ type: WarningType.BadSvgMarkup, details: { location } }],
    };
  }
}

/** A picture of the company's library, always in the middle. */
export const renderImage: ItemRenderer = (properties) => drawPicture(properties, HorizontalAlign.Center);

/** A drawing, aligned as its row says. */
export const renderSvg: ItemRenderer = (properties) => drawPicture(properties, properties.hAlign);
