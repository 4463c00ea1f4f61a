import bidiFactory from "bidi-js";
import { joinLetters, type Letter } from "../document/outline";
import type { Font, PlainLetter, TextLayout } from "./Font";
import { findFontWith, getFontsVersion } from "./fontCache";

const FEATURES = { liga: false, clig: false };

/** Letters of scripts that are simply drawn side by side, with distances that only depend on the next letter. */
const IS_PLAIN =
  /^[ -~\u00a0-\u00ac\u00ae-\u024f\u0370-\u0482\u048a-\u052f\u1e00-\u1eff\u2010-\u2027\u2030-\u203a\u20a0-\u20bf\u2122]*$/;

/** Looks up a single letter: asking the font for a whole text takes a hundred times as long. */
function findPlainLetter(letter: string, font: Font): PlainLetter | undefined {
  const known = font.plainLetters.get(letter);
  if (known) return known;
  const codePoint = letter.codePointAt(0) ?? 0;
  if (!font.file.hasGlyphForCodePoint(codePoint)) return undefined;
  const glyph = font.file.glyphForCodePoint(codePoint);
  const width = glyph.advanceWidth / font.file.unitsPerEm;
  const found = { outline: font.outlineOf(glyph), width, advances: new Map() };
  font.plainLetters.set(letter, found);
  return found;
}

function findAdvance({ width, advances }: PlainLetter, letter: string, next: string, font: Font): number {
  // The first question for a distance takes a font up to 80 ms, so those without kerning are not asked.
  if (!font.hasKerning) return width;
  const known = advances.get(next);
  if (known !== undefined) return known;
  const [position] = font.file.layout(letter + next, FEATURES).positions;
  const advance = (position?.xAdvance ?? 0) / font.file.unitsPerEm;
  advances.set(next, advance);
  return advance;
}

function layOutPlainText(text: string, font: Font): TextLayout | undefined {
  const letters: Letter[] = [];
  let width = 0;
  for (let at = 0; at < text.length; at += 1) {
    const letter = text.charAt(at);
    const plain = findPlainLetter(letter, font);
    if (!plain) return undefined;
    letters.push({ outline: plain.outline, x: width, y: 0 });
    width += findAdvance(plain, letter, text.charAt(at + 1), font);
  }
  return { letters, width };
}

interface Run {
  text: string;
  readonly font: Font;
  /** The level of nested reading directions. Odd ones are read from right to left. */
  readonly level: number;
}

const bidi = bidiFactory();

const isMark = (letter: string) => /\p{M}/u.test(letter);

/** Marks stay with the letter that they belong to. */
function findFontFor(letter: string, font: Font, previous: Font | undefined): Font {
  if (previous && isMark(letter)) return previous;
  const codePoint = letter.codePointAt(0) ?? 0;
  const nearest = [font, previous].find((candidate) => candidate?.file.hasGlyphForCodePoint(codePoint));
  return nearest ?? findFontWith(codePoint) ?? font;
}

/** Letters that no font has as what they stand for: "1⁄3" for "⅓", and a plain space or hyphen for each of their kinds. */
const spellOut = (text: string): string =>
  text.replace(/[^ -~]/gu, (letter) =>
    findFontWith(letter.codePointAt(0) ?? 0) ? letter : letter.normalize("NFKC").replace("\u2010", "-"),
  );

/** Pieces of one direction and one font, in reading order. */
function findRuns(text: string, font: Font): readonly Run[] {
  const { levels } = bidi.getEmbeddingLevels(text);
  const mirrored = bidi.getMirroredCharactersMap(text, levels);
  const runs: Run[] = [];
  let at = 0;
  for (const letter of text) {
    const last = runs.at(-1);
    const level = levels[at] ?? 0;
    const shown = mirrored.get(at) ?? letter;
    const shownIn = findFontFor(shown, font, last?.font);
    if (last?.level === level && last.font === shownIn) last.text += shown;
    else runs.push({ text: shown, font: shownIn, level });
    at += letter.length;
  }
  return runs;
}

/** Sorts the pieces from left to right, as they are drawn. */
function orderRuns(runs: readonly Run[]): readonly Run[] {
  const ordered = [...runs];
  const highest = Math.max(0, ...runs.map((run) => run.level));
  for (let level = highest; level > 0; level -= 1)
    for (let start = 0; start < ordered.length; start += 1) {
      let end = start;
      while ((ordered[end]?.level ?? -1) >= level) end += 1;
      ordered.splice(start, end - start, ...ordered.slice(start, end).reverse());
      start = end;
    }
  return ordered;
}

function layOutAnyText(text: string, font: Font): TextLayout {
  const letters: Letter[] = [];
  const missing: string[] = [];
  let width = 0;
  for (const run of orderRuns(findRuns(spellOut(text), font))) {
    const { unitsPerEm } = run.font.file;
    const direction = run.level % 2 === 1 ? "rtl" : "ltr";
    const { glyphs, positions } = run.font.file.layout(run.text, FEATURES, null, null, direction);
    glyphs.forEach((glyph, index) => {
      if (glyph.id === 0) missing.push(String.fromCodePoint(...glyph.codePoints));
      const { xOffset = 0, yOffset = 0, xAdvance = 0 } = positions[index] ?? {};
      letters.push({
        outline: run.font.outlineOf(glyph),
        x: width + xOffset / unitsPerEm,
        y: -yOffset / unitsPerEm,
      });
      width += xAdvance / unitsPerEm;
    });
  }
  // In some scripts letters touch each other. Drawn one by one they would have gaps there.
  return { letters: [{ outline: joinLetters({ letters, fontSize: 1 }), x: 0, y: 0 }], width, missing };
}

/** Places the letters of a line, for the type size 1. */
export function layOutText(text: string, font: Font): TextLayout {
  const plain = IS_PLAIN.test(text) ? layOutPlainText(text, font) : undefined;
  return plain ?? font.keepLayout(`${getFontsVersion()} ${text}`, () => layOutAnyText(text, font));
}
