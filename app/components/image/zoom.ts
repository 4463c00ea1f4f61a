/** How a picture lies in its frame: how far it is moved from the corner, and how much it is enlarged. */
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

export interface Frame extends Size {
  /** The size of the picture, if it is larger than the frame. */
  readonly picture?: Size;
}

const MOST = 8;

const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** Shows the picture as small as possible, in the middle of the frame. */
export const getWhole = ({ width, height, picture = { width, height } }: Frame): Zoom => ({
  scale: 1,
  x: (width - picture.width) / 2,
  y: (height - picture.height) / 2,
});

/** Brings the point that was at `from` to `to`, so many times as large. The frame stays filled. */
export const change = (zoom: Zoom, frame: Frame, from: Point, to: Point, factor = 1): Zoom => {
  const { width, height, picture = frame } = frame;
  const scale = clamp(zoom.scale * factor, 1, MOST);
  const grown = scale / zoom.scale;
  return {
    scale,
    x: clamp(to.x - (from.x - zoom.x) * grown, width - picture.width * scale, 0),
    y: clamp(to.y - (from.y - zoom.y) * grown, height - picture.height * scale, 0),
  };
};

const middle = (points: readonly Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
});

const spread = ([first, second]: readonly Point[]): number =>
  first && second ? Math.hypot(first.x - second.x, first.y - second.y) : 1;

/** What the fingers did between two moments. One moves the picture, two also make it larger or smaller. */
export const follow = (zoom: Zoom, frame: Frame, before: readonly Point[], after: readonly Point[]): Zoom =>
  before.length === after.length && after.length > 0
    ? change(zoom, frame, middle(before), middle(after), spread(after) / (spread(before) || 1))
    : zoom;
