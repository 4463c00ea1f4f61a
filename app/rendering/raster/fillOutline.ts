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
  readonly left: number;
  /** The first dot outside. */
  readonly right: number;
  /** The place of its first byte in a row of the picture. */
  readonly firstByte: number;
  readonly top: number;
  readonly rowLength: number;
  readonly rows: number;
  readonly bits: Uint8Array;
}

/** Lines looked at in each row of dots. */
const LINES = 4;
/**
 * How much each of these lines counts. Where a shape begins and ends in the middle of dots, its upper half dots become black
 * and its lower ones stay white. If all counted the same, both would be black, and the shape one dot taller.
 */
const WEIGHTS = [7, 8, 8, 9] as const;
/** Parts of a dot's width. */
const PARTS = 256;
/** A dot is black when half of it is covered. */
const HALF = (32 * PARTS) / 2;

/** Memory that is used again for each shape, since allocating it takes longer than drawing a letter. */
const room = { crossings: new Int32Array(8192), starts: new Int32Array(4096), dots: new Int32Array(8192) };

function clear(name: "starts" | "dots", length: number): Int32Array {
  if (room[name].length < length) room[name] = new Int32Array(length * 2);
  else room[name].fill(0, 0, length);
  return room[name];
}

/** Sorts by insertion, since few lines cross more than a handful of edges. */
function sortPart(values: Int32Array, from: number, to: number): void {
  for (let at = from + 1; at < to; at += 1) {
    const value = values[at] ?? 0;
    let before = at - 1;
    for (; before >= from && (values[before] ?? 0) > value; before -= 1)
      values[before + 1] = values[before] ?? 0;
    values[before + 1] = value;
  }
}

/** Gives nothing when no dot within the bounds can be covered. The same numbers give the same dots in every engine. */
export function fillOutline(
  outline: Outline,
  matrix: Matrix,
  bounds: Bounds,
  evenOdd = false,
): Mask | undefined {
  const { values: edges, length } = flatten(outline, matrix);
  let minX = Infinity;
  let minY = Infinity;
  let maxX = -Infinity;
  let maxY = -Infinity;
  // The beginnings are enough to find the bounds: each piece begins where another one ends.
  for (let edge = 0; edge < length; edge += 4) {
    const x = edges[edge] ?? 0;
    const y = edges[edge + 1] ?? 0;
    if (x < minX) minX = x;
    if (x > maxX) maxX = x;
    if (y < minY) minY = y;
    if (y > maxY) maxY = y;
  }
  const left = Math.max(bounds.left, Math.floor(minX));
  const right = Math.min(bounds.right, Math.ceil(maxX));
  const top = Math.max(bounds.top, Math.floor(minY));
  const bottom = Math.min(bounds.bottom, Math.ceil(maxY));
  if (!(left < right && top < bottom)) return undefined;

  const firstLine = top * LINES;
  const lineCount = (bottom - top) * LINES;
  const lineAt = (y: number) => Math.min(lineCount, Math.max(0, Math.ceil(y * LINES - 0.5) - firstLine));

  // Where the crossings of each line begin: first how many more or fewer a line has than the one before, then their sums.
  const starts = clear("starts", lineCount + 2);
  for (let edge = 0; edge < length; edge += 4) {
    const from = lineAt(edges[edge + 1] ?? 0);
    const to = lineAt(edges[edge + 3] ?? 0);
    const change = from < to ? 1 : -1;
    if (from === to) continue;
    starts[from + 1] = (starts[from + 1] ?? 0) + change;
    starts[to + 1] = (starts[to + 1] ?? 0) - change;
  }
  let crossed = 0;
  for (let line = 1; line <= lineCount; line += 1) {
    crossed += starts[line] ?? 0;
    starts[line] = (starts[line - 1] ?? 0) + crossed;
  }
  const total = starts[lineCount] ?? 0;
  if (room.crossings.length < total) room.crossings = new Int32Array(total * 2);
  const { crossings } = room;
  for (let edge = 0; edge < length; edge += 4) {
    const y1 = edges[edge + 1] ?? 0;
    const y2 = edges[edge + 3] ?? 0;
    const first = lineAt(y1);
    const last = lineAt(y2);
    if (first === last) continue;
    const x1 = edges[edge] ?? 0;
    const slope = ((edges[edge + 2] ?? 0) - x1) / (y2 - y1);
    const down = y2 > y1 ? 1 : 0;
    const end = Math.max(first, last);
    for (let line = Math.min(first, last); line < end; line += 1) {
      const x = x1 + ((firstLine + line + 0.5) / LINES - y1) * slope;
      // One part further left, for the same reason: half a dot becomes black at a shape's left edge, not at its right one.
      const part = Math.max(0, Math.round((Math.min(right, Math.max(left, x)) - left) * PARTS) - 1);
      // The lowest bit of a crossing says whether its edge goes down.
      const at = starts[line] ?? 0;
      crossings[at] = part * 2 + down;
      starts[line] = at + 1;
    }
  }

  const firstByte = left >> 3;
  const shift = left & 7;
  const rowLength = ((right - 1) >> 3) - firstByte + 1;
  const bits = new Uint8Array(rowLength * (bottom - top));
  const width = right - left;
  /**
   * Two numbers for each dot: how much more or less is covered from there on, and how much of that the dot itself lacks,
   * since the edge lies within it.
   */
  const changes = clear("dots", 2 * width + 2);
  // While the crossings were written, each number in `starts` has grown to where those of its line end.
  let start = 0;
  for (let row = 0; row < bottom - top; row += 1) {
    const rowStart = start;
    for (let line = row * LINES; line < (row + 1) * LINES; line += 1) {
      const end = starts[line] ?? 0;
      sortPart(crossings, start, end);
      const weight = WEIGHTS[line % LINES] ?? 0;
      let winding = 0;
      for (; start < end; start += 1) {
        const crossing = crossings[start] ?? 0;
        const before = winding;
        winding = evenOdd ? 1 - winding : winding + (crossing & 1 ? 1 : -1);
        if ((before === 0) === (winding === 0)) continue;
        const change = before === 0 ? weight : -weight;
        const part = crossing >> 1;
        const dot = part >> 8;
        changes[2 * dot] = (changes[2 * dot] ?? 0) + change * PARTS;
        changes[2 * dot + 1] = (changes[2 * dot + 1] ?? 0) - change * (part & 255);
      }
    }
    if (rowStart === start) continue;
    let covered = 0;
    for (let dot = 0; dot < width; dot += 1) {
      covered += changes[2 * dot] ?? 0;
      if (covered + (changes[2 * dot + 1] ?? 0) >= HALF) {
        const at = row * rowLength + ((dot + shift) >> 3);
        bits[at] = (bits[at] ?? 0) | (0x80 >> ((dot + shift) & 7));
      }
      changes[2 * dot] = 0;
      changes[2 * dot + 1] = 0;
    }
    changes[2 * width] = 0;
    changes[2 * width + 1] = 0;
  }
  return { left, right, firstByte, top, rowLength, rows: bottom - top, bits };
}
