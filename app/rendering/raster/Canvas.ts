import type { Dots } from "../../core/png";
import type { Bounds, Mask } from "./fillOutline";

/** How dark a grey must be at each dot to be black there: a printer has no greys. */
const PATTERN = [
  [1, 9, 3, 11],
  [13, 5, 15, 7],
  [4, 12, 2, 10],
  [16, 8, 14, 6],
] as const;
const DARKEST = 17;

/** Eight dots of each row of the pattern, for a darkness from 0 to 1. */
const toShade = (darkness: number): readonly number[] =>
  PATTERN.map((row) => {
    const four = row.reduce((bits, limit) => bits * 2 + (darkness * DARKEST >= limit ? 1 : 0), 0);
    return four * 0x11;
  });

const shades = new Map<number, readonly number[]>();

function getShade(darkness: number): readonly number[] {
  const known = shades.get(darkness);
  if (known) return known;
  const shade = toShade(darkness);
  shades.set(darkness, shade);
  return shade;
}

/** White paper, on which shapes and pictures are drawn. */
export class Canvas implements Dots {
  readonly bits: Uint8Array;
  readonly bounds: Bounds;
  private readonly rowLength: number;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.rowLength = Math.ceil(width / 8);
    this.bits = new Uint8Array(this.rowLength * height);
    this.bounds = { left: 0, top: 0, right: width, bottom: height };
  }

  /**
   * Darkness is 1 for black and 0 for white, which covers what lies below, or with less opacity only some dots of it. The mask may
   * be moved, but not over the edges.
   */
  lay(
    { firstByte, top, rowLength, rows, bits }: Mask,
    darkness: number,
    right = 0,
    down = 0,
    opacity = 1,
  ): void {
    const shade = getShade(darkness * opacity);
    const screen = getShade(opacity);
    const shift = right & 7;
    for (let row = 0; row < rows; row += 1) {
      const y = top + down + row;
      const dark = shade[y & 3] ?? 0;
      const visible = screen[y & 3] ?? 0;
      let from = row * rowLength;
      let to = y * this.rowLength + firstByte + (right >> 3);
      let before = 0;
      for (const end = from + rowLength; from <= end; from += 1, to += 1) {
        const next = from < end ? (bits[from] ?? 0) : 0;
        const covered = (((before << 8) | next) >> shift) & visible;
        before = next;
        if (covered) this.bits[to] = ((this.bits[to] ?? 0) & ~covered) | (dark & covered);
      }
    }
  }

  setDot(x: number, y: number, isBlack: boolean): void {
    const at = y * this.rowLength + (x >> 3);
    const bit = 0x80 >> (x & 7);
    this.bits[at] = isBlack ? (this.bits[at] ?? 0) | bit : (this.bits[at] ?? 0) & ~bit;
  }

  /** Whether a grey is printed as black at this dot. */
  static isBlackAt(x: number, y: number, darkness: number): boolean {
    return darkness * DARKEST >= (PATTERN[y & 3]?.[x & 3] ?? DARKEST);
  }
}
