import type { Outline } from "../document/outline";
import { flatten } from "./flatten";
import type { Matrix } from "./matrix";

/** Whole dots; `right` and `bottom` are the first ones outside. */
export interface Bounds {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

/** Dots that a shape covers: eight in each byte, the first in its highest bit. */
export interface Mask {
  /** Where its first byte lies in a row of the picture. */
  readonly firstByte: number;
  readonly top: number;
  readonly rowLength: number;
  readonly rows: number;
  readonly bits: Uint8Array;
}

/** Lines looked at in each row of dots. */
const LINES = 4;
/**
 * How much each counts. A shape whose edges lie in the middle of dots would grow by one if they were all the same: so its upper
 * edge takes the dots, and its lower one doesn't.
 */
const WEIGHTS = [7, 8, 8, 9] as const;
/** Parts of a dot's width. */
const PARTS = 256;
/** A dot is black when half of it is covered. */
const HALF = (32 * PARTS) / 2;

/** Kept between shapes, since making room takes longer than drawing a letter. */
const room = { edges: new Float64Array(4096), crossings: new Int32Array(4096) };

const sortPart = (values: Int32Array, from: number, to: number): void => {
  for (let at = from + 1; at < to; at += 1) {
    const value = values[at] ?? 0;
    let before = at - 1;
    for (; before >= from && (values[before] ?? 0) > value; before -= 1)
      values[before + 1] = values[before] ?? 0;
    values[before + 1] = value;
  }
};

/** Gives nothing when no dot within the bounds can be covered. The same numbers give the same dots in every engine. */
export function fillOutline(
  outline: Outline,
  matrix: Matrix,
  bounds: Bounds,
  evenOdd = false,
): Mask | undefined {
  let { edges } = room;
  let length = 0;
  let minX = Infinity;
  let minY = Infinity;
  let maxX = -Infinity;
  let maxY = -Infinity;
  flatten(outline, matrix, (x1, y1, x2, y2) => {
    minX = Math.min(minX, x1, x2);
    maxX = Math.max(maxX, x1, x2);
    minY = Math.min(minY, y1, y2);
    maxY = Math.max(maxY, y1, y2);
    if (y1 === y2) return;
    if (length + 4 > edges.length) {
      room.edges = new Float64Array(edges.length * 2);
      room.edges.set(edges);
      edges = room.edges;
    }
    edges[length] = x1;
    edges[length + 1] = y1;
    edges[length + 2] = x2;
    edges[length + 3] = y2;
    length += 4;
  });
  const left = Math.max(bounds.left, Math.floor(minX));
  const right = Math.min(bounds.right, Math.ceil(maxX));
  const top = Math.max(bounds.top, Math.floor(minY));
  const bottom = Math.min(bounds.bottom, Math.ceil(maxY));
  if (!(left < right && top < bottom)) return undefined;

  const firstLine = top * LINES;
  const lineCount = (bottom - top) * LINES;
  /** Calls for each line that an edge crosses. */
  const eachCrossing = (visit: (line: number, edge: number, y: number) => void) => {
    for (let edge = 0; edge < length; edge += 4) {
      const y1 = edges[edge + 1] ?? 0;
      const y2 = edges[edge + 3] ?? 0;
      const from = Math.max(0, Math.ceil(Math.min(y1, y2) * LINES - 0.5) - firstLine);
      const to = Math.min(lineCount, Math.ceil(Math.max(y1, y2) * LINES - 0.5) - firstLine);
      for (let line = from; line < to; line += 1) visit(line, edge, (firstLine + line + 0.5) / LINES);
    }
  };

  /** Where the crossings of each line begin, then where the next one comes. */
  const starts = new Int32Array(lineCount + 1);
  eachCrossing((line) => {
    starts[line + 1] = (starts[line + 1] ?? 0) + 1;
  });
  for (let line = 0; line < lineCount; line += 1)
    starts[line + 1] = (starts[line + 1] ?? 0) + (starts[line] ?? 0);
  const total = starts[lineCount] ?? 0;
  if (room.crossings.length < total) room.crossings = new Int32Array(total * 2);
  const { crossings } = room;
  const ends = starts.slice(0, lineCount);
  eachCrossing((line, edge, y) => {
    const x1 = edges[edge] ?? 0;
    const y1 = edges[edge + 1] ?? 0;
    const x2 = edges[edge + 2] ?? 0;
    const y2 = edges[edge + 3] ?? 0;
    const x = x1 + ((y - y1) * (x2 - x1)) / (y2 - y1);
    // The part less lets the left edge of a shape take dots that it halves, and the right one leave them.
    const part = Math.max(0, Math.round((Math.min(right, Math.max(left, x)) - left) * PARTS) - 1);
    const end = ends[line] ?? 0;
    // Its lowest bit says whether the edge goes down.
    crossings[end] = part * 2 + (y2 > y1 ? 1 : 0);
    ends[line] = end + 1;
  });

  const firstByte = left >> 3;
  const shift = left & 7;
  const rowLength = ((right - 1) >> 3) - firstByte + 1;
  const bits = new Uint8Array(rowLength * (bottom - top));
  const width = right - left;
  /** What begins or ends at each dot, and what is missing of the dot itself. */
  const steps = new Int32Array(width + 1);
  const partial = new Int32Array(width + 1);
  for (let row = 0; row < bottom - top; row += 1) {
    let isEmpty = true;
    for (let line = row * LINES; line < (row + 1) * LINES; line += 1) {
      const start = starts[line] ?? 0;
      const end = starts[line + 1] ?? 0;
      if (start === end) continue;
      isEmpty = false;
      sortPart(crossings, start, end);
      const weight = WEIGHTS[line % LINES] ?? 0;
      let winding = 0;
      for (let at = start; at < end; at += 1) {
        const crossing = crossings[at] ?? 0;
        const before = winding;
        winding = evenOdd ? 1 - winding : winding + (crossing & 1 ? 1 : -1);
        if ((before === 0) === (winding === 0)) continue;
        const change = before === 0 ? weight : -weight;
        const part = crossing >> 1;
        const dot = (part / PARTS) | 0;
        steps[dot] = (steps[dot] ?? 0) + change * PARTS;
        partial[dot] = (partial[dot] ?? 0) - change * (part - dot * PARTS);
      }
    }
    if (isEmpty) continue;
    let covered = 0;
    for (let dot = 0; dot < width; dot += 1) {
      covered += steps[dot] ?? 0;
      if (covered + (partial[dot] ?? 0) >= HALF) {
        const at = row * rowLength + ((dot + shift) >> 3);
        bits[at] = (bits[at] ?? 0) | (0x80 >> ((dot + shift) & 7));
      }
    }
    steps.fill(0);
    partial.fill(0);
  }
  return { firstByte, top, rowLength, rows: bottom - top, bits };
}
