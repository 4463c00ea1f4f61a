/*
 * Draws the border of a box as SVG lines. applyBorders works out where the line of each side runs,
 * and getBorderLine gives it its colour and pattern. A stroke lies half on each side of its line,
 * so the lines are moved inwards by half their width.
 */
import { type BorderSettings, BorderStyle } from "./template";
import { element, type XmlElement } from "./xml";

interface Line {
  readonly x1: number;
  readonly y1: number;
  readonly x2: number;
  readonly y2: number;
}

function getBorderLine(
  line: Line,
  lineWidth: number,
  { style, dash = 0, gap = 0 }: BorderSettings,
  inverted: boolean,
): XmlElement {
  const look = { fill: "none", stroke: inverted ? "white" : "black", "stroke-width": lineWidth };
  if (style === BorderStyle.Dashed)
    return element("line", { ...line, ...look, "stroke-dasharray": `${dash}, ${gap}` });
  if (style === BorderStyle.Dotted) {
    // Dashes without a length are drawn as their round ends.
    const dots = { "stroke-dasharray": `0, ${2 * lineWidth}`, "stroke-linecap": "round" };
    // At a width of 4 the dots are 4 across and their centres 8 apart.
    return element("line", { ...line, ...look, ...dots });
  }
  return element("line", { ...line, ...look });
}

/** Adds lines inside the edges of a box, clockwise from the top. Sides without a width have none. */
export function applyBorders(
  parent: XmlElement,
  width: number,
  height: number,
  settings: BorderSettings | undefined,
  inverted: boolean,
): XmlElement {
  if (settings?.useBorder !== true) return parent;
  const { top = 0, right = 0, bottom = 0, left = 0, style } = settings;
  // Round ends reach beyond a line by half its width, so dotted lines are shortened by that much
  // at both ends.
  const draw = (lineWidth: number, place: (end: number) => Line): readonly XmlElement[] =>
    lineWidth > 0
      ? [
          getBorderLine(
            place(style === BorderStyle.Dotted ? lineWidth / 2 : 0),
            lineWidth,
            settings,
            inverted,
          ),
        ]
      : [];
  // In a box 100 wide, a top border of 4 runs from (0, 2) to (100, 2), or from 2 to 98 when
  // dotted.
  const lines = [
    ...draw(top, (end) => ({ x1: end, y1: top / 2, x2: width - end, y2: top / 2 })),
    ...draw(right, (end) => ({ x1: width - right / 2, y1: end, x2: width - right / 2, y2: height - end })),
    ...draw(bottom, (end) => ({
      x1: width - end,
      y1: height - bottom / 2,
      x2: end,
      y2: height - bottom / 2,
    })),
    ...draw(left, (end) => ({ x1: left / 2, y1: height - end, x2: left / 2, y2: end })),
  ];
  // The lines come last so that they cover the content. The parent itself isn't changed.
  return { ...parent, children: [...parent.children, ...lines] };
}
