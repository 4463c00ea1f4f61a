import { HorizontalAlign, VerticalAlign } from "./results";

/** Dots, or parts of a type size. */
export interface Size {
  readonly x: number;
  readonly y: number;
}

export const ZERO: Size = { x: 0, y: 0 };

export const scaleSize = ({ x, y }: Size, factor: number): Size => ({ x: x * factor, y: y * factor });

/** The size of two things side by side. */
export const addToRight = (a: Size, b: Size): Size => ({ x: a.x + b.x, y: Math.max(a.y, b.y) });

/** The size of two things one below the other. */
export const addBelow = (a: Size, b: Size): Size => ({ x: Math.max(a.x, b.x), y: a.y + b.y });

/** Allows for the rounding errors of sums, which are far smaller than anybody can see. */
const TOLERANCE = 0.01;

export const fitsInto = (size: Size, box: Size): boolean =>
  size.x <= box.x + TOLERANCE && size.y <= box.y + TOLERANCE;

/** The share of the free room before an aligned element. */
const SHARES = {
  [HorizontalAlign.Left]: 0,
  [VerticalAlign.Top]: 0,
  [HorizontalAlign.Center]: 0.5,
  [HorizontalAlign.Right]: 1,
  [VerticalAlign.Bottom]: 1,
} as const;

export const alignIn = (
  box: Size,
  size: Size,
  hAlign: HorizontalAlign,
  vAlign: VerticalAlign = VerticalAlign.Top,
): Size => ({ x: (box.x - size.x) * SHARES[hAlign], y: (box.y - size.y) * SHARES[vAlign] });
