type Point = readonly [x: number, y: number];

/** Distance from the edge, on which a constant value would otherwise lie. */
const ROOM = 2;
/** How many straight pieces make up the curve between two points. */
const PIECES = 8;

const scale = (values: readonly number[], room: number, length: number) => {
  const from = Math.min(...values) - room;
  const span = Math.max(...values) + room - from;
  return (value: number): number => (span === 0 ? length / 2 : ((value - from) / span) * length);
};

/** A value between b and c, on a curve that also leads through their neighbours. */
const curve = (a: number, b: number, c: number, d: number, part: number): number =>
  b + (part / 2) * (c - a + part * (2 * a - 5 * b + 4 * c - d + part * (3 * (b - c) + d - a)));

/** A smooth line through all points, in an area of that size whose y grows downwards. */
export const smoothLine = (
  points: readonly Point[],
  { width, height }: { readonly width: number; readonly height: number },
): readonly Point[] => {
  const toX = scale(
    points.map(([x]) => x),
    0,
    width,
  );
  const toY = scale(
    points.map(([, y]) => y),
    ROOM,
    height,
  );
  const placed = points.map(([x, y]): Point => [toX(x), height - toY(y)]);
  const last = placed.length - 1;
  const at = (index: number): Point => placed[Math.min(Math.max(index, 0), last)] ?? [0, 0];
  return placed.flatMap((point, index) => {
    if (index === last) return [point];
    const [a, b, c, d] = [at(index - 1), point, at(index + 1), at(index + 2)];
    return Array.from({ length: PIECES }, (_, piece): Point => {
      const part = piece / PIECES;
      return [curve(a[0], b[0], c[0], d[0], part), curve(a[1], b[1], c[1], d[1], part)];
    });
  });
};
