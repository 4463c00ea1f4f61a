import type { Stroke } from "../../../platform/drawing";

// The drawing of a label on its roll. It is as wide for every label; marks and text keep the size that they have on paper.

const WIDTH = 148;
const LEFT = 10;
const TOP = 30;
const LABEL_WIDTH = 128;
const BELOW = 10;

// On a label of one inch.
const ARM = 15.5676;
const INNER_STROKE = 17.2973;
const SAFE_INSET = 8.6486;
const FONT_SIZE = 14.0875;

interface ReelDrawing {
  readonly width: number;
  readonly height: number;
  readonly label: { readonly x: number; readonly y: number; readonly width: number; readonly height: number };
  /** At the middles of the edges, at the corners, and around what is surely printed. */
  readonly marks: readonly Stroke[];
  readonly fontSize: number;
}

/** Takes inches. */
export const drawReel = (labelWidth: number, labelHeight: number): ReelDrawing => {
  const scale = 1 / labelWidth;
  const height = (LABEL_WIDTH * labelHeight) / labelWidth;
  const [arm, inner, inset] = [ARM * scale, INNER_STROKE * scale, SAFE_INSET * scale];
  const [right, bottom] = [LEFT + LABEL_WIDTH, TOP + height];
  const [middle, centre] = [LEFT + LABEL_WIDTH / 2, TOP + height / 2];

  /** `inX` and `inY` lead from the edge into the label. */
  const atEdge = (x: number, y: number, inX: number, inY: number): readonly Stroke[] => [
    [
      [x - inY * arm, y - inX * arm],
      [x + inY * arm, y + inX * arm],
    ],
    [
      [x, y],
      [x + inX * inner, y + inY * inner],
    ],
  ];
  const atCorner = (x: number, y: number, inX: number, inY: number): readonly Stroke[] => [
    [
      [x + inX * arm, y],
      [x, y],
      [x, y + inY * arm],
    ],
    [
      [x, y],
      [x + inX * inner, y + inY * inner],
    ],
  ];
  const safeSpace: Stroke = [
    [LEFT + inset, TOP + inset],
    [right - inset, TOP + inset],
    [right - inset, bottom - inset],
    [LEFT + inset, bottom - inset],
    [LEFT + inset, TOP + inset],
  ];
  return {
    width: WIDTH,
    height: TOP + height + BELOW,
    label: { x: LEFT, y: TOP, width: LABEL_WIDTH, height },
    marks: [
      ...atEdge(middle, TOP, 0, 1),
      ...atEdge(right, centre, -1, 0),
      ...atEdge(middle, bottom, 0, -1),
      ...atEdge(LEFT, centre, 1, 0),
      ...atCorner(LEFT, TOP, 1, 1),
      ...atCorner(right, TOP, -1, 1),
      ...atCorner(right, bottom, -1, -1),
      ...atCorner(LEFT, bottom, 1, -1),
      safeSpace,
    ],
    fontSize: FONT_SIZE * scale,
  };
};
