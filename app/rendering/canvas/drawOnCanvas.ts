/*
 * Turns a label into a PNG on the platform's canvas, first its SVG and then the texts on top.
 * drawOnCanvas adds the fonts, prepares the canvas and passes each chunk to drawChunk, which fits
 * and draws it. Fonts must be in the shared map of names before that, since nameOf otherwise falls
 * back to sans-serif for measuring and drawing alike.
 */
import { type TextCanvas, textCanvases } from "../../platform/textCanvas";
import { alignIn } from "../document/geometry";
import type { Issue } from "../document/issues";
import { serializeXml, type XmlElement } from "../document/xml";
import type { Font } from "../fonts/Font";
import { getFont } from "../fonts/fontCache";
import { measureText } from "../fonts/stringToPath";
import { fitText } from "../text/renderScalableGroups";
import type { TextChunk } from "../text/toTextChunks";
import { organizeWordsIntoGroups, type TextWord } from "../text/words";

/**
 * Kept across labels and keyed by the Font object, so that a font is not added again for the next
 * label.
 */
const names = new Map<Font, string>();

/** Gives the canvas a font, which it then knows by a name. */
async function addFont(font: Font): Promise<void> {
  if (names.has(font) || !font.bytes) return;
  const name = `label ${font.params.join(" ")} ${names.size}`;
  await textCanvases.addFont(name, font.bytes);
  // Noted only once the canvas has the font. If adding it fails, the next label tries again.
  names.set(font, name);
}

const nameOf = (font: Font): string => names.get(font) ?? "sans-serif";

const toWords = ({ words, minFontSize }: TextChunk): readonly TextWord[] =>
  words.flatMap(({ characters, fontParams, scale, location }) => {
    const font = getFont(...fontParams);
    // A word without a font is left out, so it takes up no room either.
    if (!font) return [];
    return {
      word: characters,
      size: { x: 0, y: 0 },
      leadingSpaceWidth: 0,
      font,
      fontParams,
      wordScale: scale,
      maxFontSize: 0,
      minFontSize: minFontSize * scale,
      location,
    };
  });

/** Texts are measured at this size, since browsers round the widths of small letters. */
const MEASURED_SIZE = 100;

/** Draws a text, fitted to the widths that the canvas measures. They differ a little from ours. */
function drawChunk(canvas: TextCanvas, chunk: TextChunk): readonly Issue[] {
  const { boundsSize, hAlign, vAlign, invertColors, rowTransforms } = chunk;
  // A text of size 12 is measured at 1200 and its width divided by 100. Heights come from our own
  // fonts.
  const { lines, blockSize, baseFontSize, warnings } = fitText(
    organizeWordsIntoGroups(toWords(chunk), chunk.wrapWords),
    { ...chunk, ...boundsSize, minFontHeight: chunk.minFontSize, maxFontHeight: chunk.maxFontSize },
    chunk.containerLocation,
    (text, font, size) => ({
      x: canvas.measureText(text, nameOf(font), size * MEASURED_SIZE) / MEASURED_SIZE,
      y: measureText("", font, size).y,
    }),
  );
  const place = alignIn({ x: boundsSize.width, y: boundsSize.height }, blockSize, hAlign, vAlign);
  canvas.keepPlace(() => {
    for (const operation of rowTransforms)
      if (operation.name === "translate") canvas.translate(operation.x, operation.y);
      else canvas.rotate(operation.angle);
    let top = place.y;
    for (const { words, size } of lines) {
      // The block is aligned in the bounds, then each line in the block. Centred, a block of 60 in
      // bounds of 100 starts at 20, and a line of 40 in it at 30.
      let x = place.x + alignIn(blockSize, size, hAlign).x;
      // All words of a line share one height, set by the one that reaches highest. With a lineTop
      // of -0.8 and scales of 1 and 0.5 this is -0.8, so at a base size of 10 they are drawn at
      // top + 8.
      const highest = Math.min(...words.map(({ font, wordScale }) => font.lineTop * wordScale));
      for (const { word, font, wordScale, leadingSpaceWidth, size: wordSize } of words) {
        x += leadingSpaceWidth * baseFontSize;
        const color = invertColors ? "white" : "black";
        canvas.drawText(word, x, top - highest * baseFontSize, nameOf(font), baseFontSize * wordScale, color);
        x += wordSize.x * baseFontSize;
      }
      // Unlike the widths of words, the height of a line is not multiplied by the base font size.
      top += size.y;
    }
  });
  return warnings;
}

interface Options {
  readonly width: number;
  readonly height: number;
  /** Turns the label by a quarter, clockwise. */
  readonly transpose: boolean;
}

/** Has a label drawn by the platform's canvas, with the texts that were left to it. */
export async function drawOnCanvas(
  label: XmlElement,
  chunks: readonly TextChunk[],
  { width, height, transpose }: Options,
): Promise<{ readonly png: string; readonly warnings: readonly Issue[] }> {
  for (const { words } of chunks)
    for (const { fontParams } of words) {
      const font = getFont(...fontParams);
      if (font) await addFont(font);
    }
  const canvas = transpose ? textCanvases.create(height, width) : textCanvases.create(width, height);
  if (transpose) {
    // The translation applies before the turn, so a point (x, y) lands at (height - y, x). On a
    // label of 300 by 200 the top left corner goes to (200, 0), the top right one of the canvas.
    canvas.rotate(90);
    canvas.translate(0, -height);
  }
  await canvas.drawSvg(serializeXml(label));
  // The warnings must stay ahead of the PNG, since collecting them is what draws the texts.
  return { warnings: chunks.flatMap((chunk) => drawChunk(canvas, chunk)), png: canvas.toPng() };
}
