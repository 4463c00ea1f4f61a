import { create, type Font as FontFile, type Glyph, registerFormat, registerShaper } from "fontkit/core";
import { TTFFont } from "fontkit/formats/TTFFont";
import { ArabicShaper } from "fontkit/shapers/ArabicShaper";
import { HebrewShaper } from "fontkit/shapers/HebrewShaper";
import { ThaiShaper } from "fontkit/shapers/ThaiShaper";
import { keepBy } from "../document/keepBy";
import { type Letter, type Outline, Pen } from "../document/outline";

// The library's other formats and scripts would make it twice as large.
registerFormat(TTFFont);
for (const shaper of [ArabicShaper, HebrewShaper, ThaiShaper]) registerShaper(shaper);

/** The family, weight and style by which a loaded font is found. */
export type FontParams = readonly [family: string, weight: number, style: string];

export interface TextLayout {
  readonly letters: readonly Letter[];
  readonly width: number;
  /** The letters that no font has. */
  readonly missing?: readonly string[];
}

export interface PlainLetter {
  readonly outline: Outline;
  /** Parts of the type size. */
  readonly width: number;
  /** The distances to the next letter. */
  readonly advances: Map<string, number>;
}

/** Measured texts that are kept: most come again with the next label, or are fitted in several tries. */
const MOST_TEXTS = 500;

/** These letters reach as far above and below the line as any of western scripts, also in fonts that lack accents. */
const TALLEST = "ÅÉŐgjABCDEFGHIJKLMNOPQRSTUVWXYZbdfhkl";
/** Arabic, Devanagari and Thai need all the room that their font gives a line. */
const TALLER_SCRIPTS = [0x0627, 0x0905, 0x0e01];

const PENS = {
  moveTo: Pen.Move,
  lineTo: Pen.Line,
  quadraticCurveTo: Pen.Quadratic,
  bezierCurveTo: Pen.Cubic,
  closePath: Pen.Close,
} as const;

/** A frame as high as capitals are. Its inner edge runs the other way round, which leaves the middle white. */
const drawBox = (width: number): Outline =>
  [
    { left: 0.05, right: width - 0.05, top: -0.7, bottom: 0 },
    { left: width - 0.11, right: 0.11, top: -0.64, bottom: -0.06 },
  ].flatMap(({ left, right, top, bottom }) =>
    [
      [Pen.Move, left, top, Pen.Line, right, top],
      [Pen.Line, right, bottom, Pen.Line, left, bottom, Pen.Close],
    ].flat(),
  );

/** A loaded font. Its lengths are parts of the type size, and heights count downwards from the baseline. */
export class Font {
  readonly capHeight: number;
  readonly spaceWidth: number;
  /** Whether some letters stand closer to each other than their widths say. */
  readonly hasKerning: boolean;
  /** The top of a line of text, which ends at `lineBottom`. */
  readonly lineTop: number;
  readonly lineBottom: number;
  readonly plainLetters = new Map<string, PlainLetter>();
  readonly keepLayout = keepBy<TextLayout>(MOST_TEXTS);
  private readonly outlines = new Map<number, Outline>();

  constructor(
    readonly file: FontFile,
    readonly params: FontParams,
    /** The file itself, for a browser that draws with it. */
    readonly bytes?: Uint8Array,
  ) {
    const { unitsPerEm, ascent, descent } = file;
    this.capHeight = file.capHeight / unitsPerEm;
    this.spaceWidth = file.glyphForCodePoint(0x20).advanceWidth / unitsPerEm;
    this.hasKerning = file.availableFeatures.includes("kern");
    // Measures the height of letters, since the line height that fonts name is larger, which would make every text
    // smaller.
    const boxes = TALLER_SCRIPTS.some((letter) => file.hasGlyphForCodePoint(letter))
      ? []
      : file
          .glyphsForString(TALLEST)
          .filter((glyph) => glyph.id !== 0)
          .map((glyph) => glyph.bbox);
    this.lineTop = -(boxes.length > 0 ? Math.max(...boxes.map((box) => box.maxY)) : ascent) / unitsPerEm;
    this.lineBottom = -(boxes.length > 0 ? Math.min(...boxes.map((box) => box.minY)) : descent) / unitsPerEm;
  }

  /** At the type size 1, from its place on the baseline. */
  outlineOf(glyph: Glyph): Outline {
    const known = this.outlines.get(glyph.id);
    if (known) return known;
    const { unitsPerEm } = this.file;
    const drawn = glyph.path.commands.flatMap(({ command, args }) => [
      PENS[command],
      ...args.map((value, index) => (index % 2 === 0 ? value : -value) / unitsPerEm),
    ]);
    // Some fonts have nothing for a letter that they lack. It becomes a box, or nobody would notice that it is missing.
    const outline = glyph.id === 0 && drawn.length === 0 ? drawBox(glyph.advanceWidth / unitsPerEm) : drawn;
    this.outlines.set(glyph.id, outline);
    return outline;
  }
}

export function parseFont(bytes: Uint8Array, params: FontParams): Font {
  const file = create(bytes);
  if ("fonts" in file) throw new Error("This file holds several fonts");
  return new Font(file, params, bytes);
}
