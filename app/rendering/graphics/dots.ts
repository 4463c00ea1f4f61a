import type { Size } from "../document/geometry";
import { Pen } from "../document/outline";
import { toTransformText, type TransformOperation, translate } from "../document/transforms";
import { element, type XmlNode } from "../document/xml";

export const rectangle = (x: number, y: number, width: number, height: number): readonly number[] => [
  Pen.Move,
  x,
  y,
  Pen.Line,
  x + width,
  y,
  Pen.Line,
  x + width,
  y + height,
  Pen.Line,
  x,
  y + height,
  Pen.Close,
];

/** The place on the label of a point in the row. */
const toLabel = (transforms: readonly TransformOperation[], from: Size): Size =>
  transforms.toReversed().reduce((point, operation) => {
    if (operation.name === "translate") return { x: point.x + operation.x, y: point.y + operation.y };
    const quarters = (Math.round(operation.angle / 90) + 4) % 4;
    let { x, y } = point;
    for (let turn = 0; turn < quarters; turn += 1) [x, y] = [-y, x];
    return { x, y };
  }, from);

/**
 * Moves a code so that its bars cover whole dots of the printer. A bar that ends within a dot would be printed wider or
 * narrower, which scanners can't read.
 */
export function placeOnDots(
  transforms: readonly TransformOperation[],
  place: Size,
  content: readonly XmlNode[],
) {
  const origin = toLabel(transforms, place);
  const along = toLabel(transforms, { x: place.x + 1, y: place.y });
  const [cos, sin] = [along.x - origin.x, along.y - origin.y];
  const x = Math.round(origin.x) - origin.x;
  const y = Math.round(origin.y) - origin.y;
  const moved = translate(place.x + x * cos + y * sin, place.y + y * cos - x * sin);
  return element("g", { transform: toTransformText([moved]) }, content);
}
