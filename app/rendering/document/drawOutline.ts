/*
 * Adds unfilled rectangles to a copy of a row: a thin frame for each item and a thicker one around
 * their summed width. A row without items comes back unchanged.
 */
import { element, type XmlElement } from "./xml";

interface Box {
  readonly x: number;
  readonly width: number;
  readonly height: number;
  readonly invertColors: boolean;
}

/** Dots. */
const ROW_LINE = 3;
const ITEM_LINE = 1;

const frame = ({ x, width, height, invertColors }: Box, line: number): XmlElement =>
  element("rect", {
    x: x + line / 2,
    y: line / 2,
    width: Math.max(0, width - line),
    height: Math.max(0, height - line),
    fill: "none",
    stroke: invertColors ? "white" : "black",
    "stroke-width": line,
  });

/** Draws lines around a row and its items, to show how much room they have. */
export function drawOutline(row: XmlElement, items: readonly Box[]): XmlElement {
  const [first] = items;
  if (!first) return row;
  const whole = { ...first, width: items.reduce((sum, { width }) => sum + width, 0) };
  const frames = [...items.map((item) => frame(item, ITEM_LINE)), frame(whole, ROW_LINE)];
  return { ...row, children: [...row.children, ...frames] };
}
