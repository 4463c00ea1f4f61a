import { type Issue, WarningType } from "../document/issues";
import { keepBy } from "../document/keepBy";
import { element, findElements, replaceElements, serializeXml, type XmlElement } from "../document/xml";
import type { Picture } from "../raster/decodePicture";
import { readLength } from "../raster/shapes";
import { hasUnknownColor } from "../raster/style";
import { drawInBrowser } from "./drawInBrowser";

/** The elements that our renderer draws. A picture with any others is drawn by the browser engine as a whole. */
const KNOWN = new Set(
  "svg g a path rect circle ellipse line polyline polygon text image title desc metadata defs item".split(
    " ",
  ),
);
/** Attributes that refer to gradients and the like, or hold a drawing of their own. */
const REFERENCE = /url\(|^data:image\/svg/;

const isStrange = (part: XmlElement): boolean =>
  !KNOWN.has(part.name) ||
  Object.values(part.attributes).some((value) => REFERENCE.test(String(value))) ||
  hasUnknownColor(part);

const NAMESPACE = "http://www.w3.org/2000/svg";

const XLINK = "http://www.w3.org/1999/xlink";

/** Drawings that were cut out of a web page use prefixes that only the page declared. Browsers refuse them without. */
function declarePrefixes(part: XmlElement): XmlElement["attributes"] {
  const names = findElements(part, () => true).flatMap(({ name, attributes }) => [
    name,
    ...Object.keys(attributes),
  ]);
  const prefixes = names.flatMap((name) => /^(?!xml)([^:]+):/.exec(name)?.[1] ?? []);
  return Object.fromEntries(
    prefixes.map((prefix) => [`xmlns:${prefix}`, prefix === "xlink" ? XLINK : prefix]),
  );
}

/** A picture of its own with nothing but this part of the label. */
async function drawPart(part: XmlElement): Promise<XmlElement> {
  const { x = 0, y = 0, width, height, ...attributes } = part.attributes;
  const size = { width: Math.ceil(readLength(width, 0)), height: Math.ceil(readLength(height, 0)) };
  const drawing = { ...part, attributes: { ...attributes, ...size } };
  const svg = element("svg", { xmlns: NAMESPACE, ...declarePrefixes(part), ...size }, [drawing]);
  const href = await drawInBrowser(serializeXml(svg), size.width, size.height);
  // Greys become patterns of dots, which make lettering rough. So a panel gets none, however much of it are soft edges.
  const look = part.name === "foreignObject" && { "image-rendering": "crisp-edges" };
  return element("image", { x, y, ...size, href, ...look });
}

const MOST_PICTURES = 20;
/** Decoded pictures by their data addresses, since a label's logo is the same each time. */
const keepPicture = keepBy<Picture>(MOST_PICTURES);

async function readPicture(address: string): Promise<Picture> {
  const { decodePicture } = await import("../raster/decodePicture");
  return keepPicture(address, () => decodePicture(address));
}

interface PreparedDrawing {
  readonly drawing: XmlElement;
  readonly pictures: ReadonlyMap<XmlElement, Picture>;
  readonly warnings: readonly Issue[];
}

/**
 * Has the browser engine draw the parts that our renderer can't, and decodes pictures. The rest can then be drawn
 * without waiting.
 */
export async function prepareDrawing(label: XmlElement): Promise<PreparedDrawing> {
  const strange = new Map<XmlElement, XmlElement>();
  const isWhole = (part: XmlElement) =>
    part !== label && (part.name === "foreignObject" || part.name === "svg");
  for (const part of findOutermost(label, isWhole))
    if (findElements(part, isStrange).length > 0) strange.set(part, await drawPart(part));
  const drawing = strange.size > 0 ? replaceElements(label, (part) => strange.get(part)) : label;

  const pictures = new Map<XmlElement, Picture>();
  const warnings: Issue[] = [];
  for (const image of findElements(drawing, ({ name }) => name === "image")) {
    const address = String(image.attributes.href ?? image.attributes["xlink:href"] ?? "");
    try {
      pictures.set(image, await readPicture(address));
    } catch (error) {
      warnings.push({ type: WarningType.BadSvgMarkup, error });
    }
  }
  return { drawing, pictures, warnings };
}

/** The parts that fulfil the condition, without those inside another such part. */
function findOutermost(root: XmlElement, condition: (part: XmlElement) => boolean): readonly XmlElement[] {
  if (condition(root)) return [root];
  return root.children.flatMap((child) => (typeof child === "string" ? [] : findOutermost(child, condition)));
}
