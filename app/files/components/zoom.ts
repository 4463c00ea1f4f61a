/** How a picture lies in its frame: moved from the corner, and larger. */
export interface Zoom {
  readonly scale: number;
  readonly x: number;
  readonly y: number;
}

export interface Point {
  readonly x: number;
  readonly y: number;
}

interface Size {
  readonly width: number;
  readonly height: number;
}

export const WHOLE: Zoom = { scale: 1, x: 0, y: 0 };
const MOST = 8;

const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** Brings the point that was at `from` to `to`, so many times as large. The frame stays filled. */
export const change = (zoom: Zoom, frame: Size, from: Point, to: Point, factor = 1): Zoom => {
  const scale = clamp(zoom.scale * factor, 1, MOST);
  const grown = scale / zoom.scale;
  return {
    scale,
    x: clamp(to.x - (from.x - zoom.x) * grown, frame.width * (1 - scale), 0),
    y: clamp(to.y - (from.y - zoom.y) * grown, frame.height * (1 - scale), 0),
  };
};

const middle = (points: readonly Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
});

const spread = ([first, second]: readonly Point[]): number =>
  first && second ? Math.hypot(first.x - second.x, first.y - second.y) : 1;

/** What the fingers did between two moments. One moves the picture, two also make it larger or smaller. */
export const follow = (zoom: Zoom, frame: Size, before: readonly Point[], after: readonly Point[]): Zoom =>
  before.length === after.length && after.length > 0
    ? change(zoom, frame, middle(before), middle(after), spread(after) / (spread(before) || 1))
    : zoom;
