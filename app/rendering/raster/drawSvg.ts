/*
 * Walks through an SVG tree and lays its elements on one canvas in document order, so that later
 * ones cover earlier ones. `draw` and `drawAll` call each other, and each level hands a new
 * `Place` down instead of changing the one it got, so siblings do not affect each other. Shapes
 * become outlines, then masks, then dots; letters and pictures take their own ways to the same
 * canvas. Masks of shapes outlive the call in `filled`.
 */
import type { Lettering, Outline } from "../document/outline";
import type { XmlElement } from "../document/xml";
import { Canvas } from "./Canvas";
import type { Picture } from "./decodePicture";
import { drawLetters } from "./drawLetters";
import { drawPicture } from "./drawPicture";
import { type Bounds, fillOutline, type Mask } from "./fillOutline";
import { IDENTITY, type Matrix, multiply, parseMatrix, translation } from "./matrix";
import { toOutline, type Viewport, readLength } from "./shapes";
import { strokeOutline } from "./strokeOutline";
import { getStyle, PLAIN_STYLE, type Style } from "./style";
import { enterSvg } from "./viewports";

/** Resources to which the drawing refers. */
export interface Resources {
  /** The pictures of `image` elements. */
  readonly pictures: ReadonlyMap<XmlElement, Picture>;
  /** The outline of a text whose line begins at 0, and its width. */
  readonly outlineText: (
    text: string,
    fontSize: number,
  ) => { readonly lettering: Lettering; readonly width: number };
}

/**
 * What an element inherits. The matrix leads from its own units to dots; the bounds are already in
 * dots, while the viewport is in its own units and serves lengths in percent.
 */
interface Place {
  readonly matrix: Matrix;
  readonly bounds: Bounds;
  readonly viewport: Viewport;
  readonly style: Style;
}

/**
 * The mask together with the place it was made for. An undefined mask is kept as well, so an
 * outline that covers no dots is not filled again.
 */
interface Filled {
  readonly matrix: Matrix;
  readonly bounds: Bounds;
  readonly mask: Mask | undefined;
}

/** Filled outlines of the last print, since most parts of a label stay where they are. */
const filled = new WeakMap<Outline, Filled>();

const isSameMatrix = (one: Matrix, other: Matrix): boolean => one.every((value, at) => value === other[at]);
const isSameBounds = (one: Bounds, other: Bounds): boolean =>
  one.left === other.left &&
  one.top === other.top &&
  one.right === other.right &&
  one.bottom === other.bottom;

/**
 * Looks up the outline by identity, so an equal but new array is filled anew. Each outline has one
 * entry: drawing it at another place replaces the last.
 */
function fillKept(outline: Outline, { matrix, bounds, style }: Place): Mask | undefined {
  const known = filled.get(outline);
  if (known && isSameMatrix(known.matrix, matrix) && isSameBounds(known.bounds, bounds)) return known.mask;
  const mask = fillOutline(outline, matrix, bounds, style.evenOdd);
  // A mask has bytes of its own, unlike the lines from `flatten`, so it may be kept beyond the
  // next fill.
  filled.set(outline, { matrix, bounds, mask });
  return mask;
}

/** The part of the bounds that a frame leaves free. Frames stand upright, or on their sides. */
function clip(
  bounds: Bounds,
  { x, y, width, height }: Viewport & { x: number; y: number },
  matrix: Matrix,
): Bounds {
  const [a, b, c, d, e, f] = matrix;
  // All four corners are needed, since after a turn another one may be leftmost or topmost.
  const xs = [x, x + width].flatMap((atX) => [y, y + height].map((atY) => a * atX + c * atY + e));
  const ys = [x, x + width].flatMap((atX) => [y, y + height].map((atY) => b * atX + d * atY + f));
  // Rounds outwards, so dots that the frame only touches stay in: from 1.5 to 3.5 gives 1 to 4,
  // with 4 outside. A frame beyond the bounds gives a left that is not below the right, or a top
  // not below the bottom, and nothing is drawn.
  return {
    left: Math.max(bounds.left, Math.floor(Math.min(...xs))),
    top: Math.max(bounds.top, Math.floor(Math.min(...ys))),
    right: Math.min(bounds.right, Math.ceil(Math.max(...xs))),
    bottom: Math.min(bounds.bottom, Math.ceil(Math.max(...ys))),
  };
}

/**
 * Shares of the text's length by which its beginning moves. Other anchors are not listed and count
 * as 0.
 */
const ANCHORS: Readonly<Record<string, number>> = { middle: -0.5, end: -1 };

/** Draws what `prepareDrawing` leaves to it, in black dots on white. */
export function drawSvg(root: XmlElement, width: number, height: number, resources: Resources): Canvas {
  const canvas = new Canvas(width, height);

  const fill = (outline: Outline, place: Place, color: number | null, ownOpacity: number) => {
    const opacity = ownOpacity * place.style.opacity;
    if (color === null || opacity === 0) return;
    const mask = fillKept(outline, place);
    if (mask) canvas.lay(mask, color, 0, 0, opacity);
  };

  // Letters are laid without an opacity. It lightens their darkness instead: a fill of 1 at 0.5 is
  // drawn as 0.5.
  const write = (lettering: Lettering, { matrix, bounds, style }: Place) => {
    const opacity = style.opacity * style.fillOpacity;
    if (style.fill !== null && opacity > 0)
      drawLetters(lettering, matrix, bounds, canvas, style.fill * opacity);
  };

  const drawText = (text: XmlElement, place: Place) => {
    const { viewport, style } = place;
    const words = text.children.filter((child) => typeof child === "string").join("");
    const { lettering, width: length } = resources.outlineText(words.trim(), style.fontSize);
    // With a length of 2, a text at 5 anchored in the middle begins at 5 + 2 * -0.5 = 4.
    const x = readLength(text.attributes.x, viewport.width) + length * (ANCHORS[style.anchor] ?? 0);
    const y = readLength(text.attributes.y, viewport.height);
    write(lettering, { ...place, matrix: multiply(place.matrix, translation(x, y)) });
  };

  const draw = (node: XmlElement, outer: Place) => {
    const { name, attributes, children } = node;
    const matrix = attributes.transform
      ? multiply(outer.matrix, parseMatrix(String(attributes.transform)))
      : outer.matrix;
    const place = { ...outer, matrix, style: getStyle(outer.style, node) };
    if (name === "svg") {
      const [inner, viewport, frame] = enterSvg(node, place.viewport);
      // The frame is in the units outside the `svg`, so it is clipped with the matrix from before
      // `inner` is applied.
      const bounds = clip(place.bounds, frame, matrix);
      drawAll(children, { ...place, matrix: multiply(matrix, inner), viewport, bounds });
    } else if (name === "g" || name === "a") drawAll(children, place);
    else if (name === "text") drawText(node, place);
    else if (node.lettering) write(node.lettering, place);
    else if (name === "image") {
      const picture = resources.pictures.get(node);
      if (picture) drawPicture(canvas, picture, node, place);
    } else {
      const outline = toOutline(node, place.viewport);
      if (!outline) return;
      const { style } = place;
      if (name !== "line") fill(outline, place, style.fill, style.fillOpacity);
      if (style.stroke !== null && style.strokeWidth > 0) {
        const pen = { width: style.strokeWidth, dashes: style.dashes, cap: style.cap, join: style.join };
        // The outline of a stroke may overlap itself, and by the even-odd rule such places would
        // become holes.
        const line = { ...place, style: { ...style, evenOdd: false } };
        fill(strokeOutline(outline, pen), line, style.stroke, style.strokeOpacity);
      }
    }
  };

  const drawAll = (nodes: XmlElement["children"], place: Place) => {
    for (const node of nodes) if (typeof node !== "string") draw(node, place);
  };

  // Has to come after `drawAll`, which is a constant that `draw` needs as soon as it meets
  // children.
  draw(root, { matrix: IDENTITY, bounds: canvas.bounds, viewport: { width, height }, style: PLAIN_STYLE });
  return canvas;
}
