import { type Outline, Pen } from "../document/outline";
import { ellipse } from "./arcs";
import { flatten } from "./flatten";
import { scaling } from "./matrix";

interface Stroke {
  readonly width: number;
  /** Lengths of lines and gaps in turn. */
  readonly dashes: readonly number[];
  readonly cap: string;
  readonly join: string;
}

interface Point {
  readonly x: number;
  readonly y: number;
}

/** A piece of a stroke. All run in the same direction, so that they add up where they lie over each other. */
function polygon(points: readonly Point[]): readonly number[] {
  const area = points.reduce((sum, { x, y }, at) => {
    const next = points[(at + 1) % points.length] ?? { x, y };
    return sum + x * next.y - next.x * y;
  }, 0);
  const ordered = area < 0 ? points.toReversed() : points;
  return [...ordered.flatMap(({ x, y }, at) => [at === 0 ? Pen.Move : Pen.Line, x, y]), Pen.Close];
}

/** Curves are cut this much finer than they are seen, as they are cut before they are enlarged. */
const FINE = 8;

/** The lines of an outline, each as its points. */
function toLines(outline: Outline): readonly (readonly Point[])[] {
  const { values, length } = flatten(outline, scaling(FINE), false);
  const lines: Point[][] = [];
  for (let at = 0; at < length; at += 4) {
    const [x1 = 0, y1 = 0, x2 = 0, y2 = 0] = values.subarray(at, at + 4);
    const from = { x: x1 / FINE, y: y1 / FINE };
    const to = { x: x2 / FINE, y: y2 / FINE };
    const line = lines.at(-1);
    const end = line?.at(-1);
    if (line && end?.x === from.x && end.y === from.y) line.push(to);
    else lines.push([from, to]);
  }
  return lines;
}

function cutIntoDashes(line: readonly Point[], dashes: readonly number[]): readonly (readonly Point[])[] {
  // An odd number of lengths goes round twice.
  const lengths = dashes.length % 2 ? [...dashes, ...dashes] : dashes;
  if (!lengths.some((length) => length > 0)) return [line];
  const drawn: Point[][] = [];
  let dash = 0;
  let left = lengths[0] ?? 0;
  let current: Point[] | undefined = line[0] && [line[0]];
  for (const [at, end] of line.entries()) {
    const start = line[at - 1];
    if (!start) continue;
    const length = Math.sqrt((end.x - start.x) * (end.x - start.x) + (end.y - start.y) * (end.y - start.y));
    let done = 0;
    while (done + left <= length) {
      done += left;
      const part = length > 0 ? done / length : 0;
      const point = { x: start.x + (end.x - start.x) * part, y: start.y + (end.y - start.y) * part };
      if (current) drawn.push([...current, point]);
      current = current ? undefined : [point];
      dash = (dash + 1) % lengths.length;
      left = lengths[dash] ?? 0;
      if (length === 0) break;
    }
    left -= length - done;
    current?.push(end);
  }
  if (current && current.length > 1) drawn.push(current);
  return drawn;
}

/** What a pen of this kind covers while it follows an outline. */
export function strokeOutline(outline: Outline, { width, dashes, cap, join }: Stroke): Outline {
  const half = width / 2;
  const circle = ({ x, y }: Point) => ellipse(x, y, half, half);
  return toLines(outline)
    .flatMap((line) => cutIntoDashes(line, dashes))
    .flatMap((line) => {
      const [start, end] = [line[0], line.at(-1)];
      if (!start || !end) return [];
      const isClosed = line.length > 2 && start.x === end.x && start.y === end.y;
      const pieces: (readonly number[])[] = [];
      const sides = line.flatMap((to, at) => {
        const from = line[at - 1];
        if (!from) return [];
        const length = Math.sqrt((to.x - from.x) * (to.x - from.x) + (to.y - from.y) * (to.y - from.y));
        return length > 0 ? [{ from, to, x: (to.x - from.x) / length, y: (to.y - from.y) / length }] : [];
      });
      for (const [at, side] of sides.entries()) {
        const { from, to, x, y } = side;
        const longer = cap === "square" && !isClosed ? half : 0;
        const before = at === 0 ? longer : 0;
        const after = at === sides.length - 1 ? longer : 0;
        pieces.push(
          polygon([
            { x: from.x - x * before + y * half, y: from.y - y * before - x * half },
            { x: to.x + x * after + y * half, y: to.y + y * after - x * half },
            { x: to.x + x * after - y * half, y: to.y + y * after + x * half },
            { x: from.x - x * before - y * half, y: from.y - y * before + x * half },
          ]),
        );
        const previous = sides[at - 1] ?? (isClosed ? sides.at(-1) : undefined);
        if (!previous) continue;
        if (join === "round") pieces.push(circle(from));
        else pieces.push(corner(from, previous, side, half, join));
      }
      if (cap === "round" && !isClosed) pieces.push(circle(start), circle(end));
      return pieces.flat();
    });
}

type Direction = Point;

/** Fills the gap on the outer side of a corner: with a point, unless it is very sharp or flat ones are wanted. */
function corner(
  at: Point,
  before: Direction,
  after: Direction,
  half: number,
  join: string,
): readonly number[] {
  const cross = before.x * after.y - before.y * after.x;
  const cosine = before.x * after.x + before.y * after.y;
  if (Math.abs(cross) < 1e-9) return [];
  const outside = cross > 0 ? half : -half;
  const first = { x: at.x + before.y * outside, y: at.y - before.x * outside };
  const second = { x: at.x + after.y * outside, y: at.y - after.x * outside };
  // Beyond four times the width browsers cut the point off.
  const isSharp = 2 / (1 + cosine) > 16;
  if (join === "bevel" || isSharp) return polygon([at, first, second]);
  const reach = outside / (1 + cosine);
  const tip = { x: at.x + (before.y + after.y) * reach, y: at.y - (before.x + after.x) * reach };
  return polygon([at, first, tip, second]);
}
