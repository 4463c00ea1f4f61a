/*
 * Turns shape elements into outlines, flat lists in which each pen is followed by its coordinates.
 * `toOutline` picks the shape by element name and reads its attributes through `readLength`, with
 * percentages taken from the viewport. Curved shapes go to the arc helpers, paths to `parsePath`,
 * and lists of points to `toPolygon`.
 */
import { type Outline, Pen } from "../document/outline";
import { NUMBERS } from "../document/transforms";
import type { XmlElement } from "../document/xml";
import { ellipse, roundedRectangle } from "./arcs";
import { parsePath } from "./parsePath";

/** The size to which percentages refer. */
export interface Viewport {
  readonly width: number;
  readonly height: number;
}

/** Reads a length. Units are ignored, since all lengths on a label are in dots. */
export function readLength(value: string | number | undefined, whole: number, fallback = 0): number {
  // A missing attribute becomes the text "undefined", which parses to NaN and so takes the
  // fallback.
  const number = Number.parseFloat(String(value));
  if (Number.isNaN(number)) return fallback;
  // With a whole of 400, "25%" gives 100, while "25px" gives 25.
  return typeof value === "string" && value.trim().endsWith("%") ? (number / 100) * whole : number;
}

const toPolygon = (points: string | number | undefined, isClosed: boolean): Outline => {
  const numbers = (String(points ?? "").match(NUMBERS) ?? []).map(Number);
  // Only even places start a corner, since the number after each is its y. A last x without a
  // partner gets a y of 0.
  const corners = numbers.flatMap((x, at) =>
    at % 2 ? [] : [at === 0 ? Pen.Move : Pen.Line, x, numbers[at + 1] ?? 0],
  );
  return isClosed && corners.length > 0 ? [...corners, Pen.Close] : corners;
};

/** Gives nothing for an element that is no shape. */
export function toOutline(
  { name, attributes, outline }: XmlElement,
  viewport: Viewport,
): Outline | undefined {
  const { width, height } = viewport;
  const x = (key: string, fallback?: number) => readLength(attributes[key], width, fallback);
  const y = (key: string, fallback?: number) => readLength(attributes[key], height, fallback);
  switch (name) {
    case "path":
      return outline ?? parsePath(String(attributes.d ?? ""));
    case "rect": {
      // Either radius stands in for the other, so `rx` alone rounds both ways. Without both, the
      // corners stay square.
      const radiusX = x("rx", y("ry"));
      return roundedRectangle(x("x"), y("y"), x("width"), y("height"), radiusX, y("ry", radiusX));
    }
    case "circle":
      return ellipse(x("cx"), y("cy"), x("r"), x("r"));
    case "ellipse":
      return ellipse(x("cx"), y("cy"), x("rx"), y("ry"));
    case "line":
      return [Pen.Move, x("x1"), y("y1"), Pen.Line, x("x2"), y("y2")];
    case "polyline":
    case "polygon":
      return toPolygon(attributes.points, name === "polygon");
    default:
      return undefined;
  }
}
