import { escapeHtml } from "../../app/platform/escapeHtml";

// Draws what stands on a label, as parts of an SVG. Places and sizes are in dots.

export interface Size {
  readonly width: number;
  readonly height: number;
}
interface Place {
  readonly x: number;
  readonly y: number;
}

const element = (name: string, attributes: Readonly<Record<string, string | number>>, content = ""): string =>
  `<${name} ${Object.entries(attributes)
    .map(([key, value]) => `${key}="${escapeHtml(value)}"`)
    .join(" ")}>${content}</${name}>`;

export const drawPicture = ({ x, y }: Place, { width, height }: Size, png: Buffer): string =>
  element("image", {
    x,
    y,
    width,
    height,
    style: "image-rendering: pixelated",
    href: `data:image/png;base64,${png.toString("base64")}`,
  });

/** Stands for a new line inside a text. */
export const LINE_BREAK = "\\&";
/** A letter takes about half of the width of its font. */
const LETTER = 0.5;

/** Breaks a text between words. */
function breakLines(text: string, longest: number): readonly string[] {
  const lines: string[] = [];
  for (const paragraph of text.split(LINE_BREAK))
    lines.push(
      paragraph.split(" ").reduce((line, word) => {
        if (`${line} ${word}`.length <= longest) return `${line} ${word}`;
        lines.push(line);
        return word;
      }),
    );
  return lines;
}

/** Without a block the text is one line. What does not fit into the block is left out. */
export function drawText({ x, y }: Place, text: string, font: Size, block?: Size): string {
  const lines = block ? breakLines(text, block.width / (font.width * LETTER)) : [text];
  const fitting = lines.slice(0, block ? Math.max(1, block.height / font.height) : 1);
  const baseline = (line: number) => y + font.height * (line + 0.8);
  return fitting
    .map((line, at) =>
      element(
        "text",
        { x, y: baseline(at), "font-size": font.height, "font-family": "sans-serif" },
        escapeHtml(line),
      ),
    )
    .join("");
}

/** Draws a frame, or a bar where the box is no larger than its lines are thick. */
export function drawBox({ x, y }: Place, { width, height }: Size, thickness: number): string {
  const [wide, high] = [Math.max(width, thickness), Math.max(height, thickness)];
  const outside = `M${x} ${y}h${wide}v${high}h${-wide}z`;
  const [innerWide, innerHigh] = [wide - 2 * thickness, high - 2 * thickness];
  const hasInside = innerWide > 0 && innerHigh > 0;
  const inside = `M${x + thickness} ${y + thickness}h${innerWide}v${innerHigh}h${-innerWide}z`;
  return element("path", { d: outside + (hasInside ? inside : ""), "fill-rule": "evenodd" });
}

export const drawDiagonal = (
  { x, y }: Place,
  { width, height }: Size,
  thickness: number,
  falls: boolean,
): string =>
  element("path", {
    d: falls ? `M${x} ${y}l${width} ${height}` : `M${x} ${y + height}l${width} ${-height}`,
    stroke: "black",
    "stroke-width": thickness,
  });

/** Cuts off what lies beside the paper. */
export const drawPaper = ({ width, height }: Size, content: string, turned: Size | undefined): string =>
  element(
    "svg",
    { xmlns: "http://www.w3.org/2000/svg", viewBox: `0 0 ${width} ${height}`, width, height },
    element("rect", { width, height, fill: "white" }) +
      element(
        "g",
        turned ? { transform: `rotate(180 ${turned.width / 2} ${turned.height / 2})` } : {},
        content,
      ),
  );
