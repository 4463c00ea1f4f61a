/*
 * Draws small pieces of SVG and compares them dot by dot with rows of text, where # is black and .
 * is white. `draw` parses the content, decodes its pictures, gives every text the same made-up
 * letter and turns the canvas back into such rows. The cases thus pin down rounding, covering,
 * clipping and turning to the single dot.
 */
import { expect, test } from "vitest";
import { encodePng } from "../../core/png";
import { base64 } from "../../platform/base64";
import { findElements, parseXml } from "../document/xml";
import { decodePicture } from "./decodePicture";
import { drawSvg } from "./drawSvg";

/**
 * Packs each row into one byte, its first dot in the highest bit: `#.` becomes 10, is padded to
 * 10000000 and gives 128. A row of more than eight dots would not fit.
 */
const toPicture = (rows: readonly string[]) => {
  const width = rows[0]?.length ?? 0;
  const bits = Uint8Array.from(rows, (row) =>
    Number.parseInt(row.replaceAll("#", "1").replaceAll(".", "0").padEnd(8, "0"), 2),
  );
  return `data:image/png;base64,${base64.encode(encodePng({ width, height: rows.length, bits }))}`;
};

/** Up to eight dots wide. */
const draw = (content: string, width = 8, height = 4) => {
  const svg = parseXml(`<svg width="${width}" height="${height}">${content}</svg>`);
  const images = findElements(svg, ({ name }) => name === "image");
  const pictures = new Map(images.map((image) => [image, decodePicture(String(image.attributes.href))]));
  // A square two wide and two high that stands on its line: move to 0 -2, lines to 2 -2, 2 0 and 0
  // 0, then close. A text at y 2 thus covers rows 0 and 1.
  const letter = { outline: [0, 0, -2, 1, 2, -2, 1, 2, 0, 1, 0, 0, 4], x: 0, y: 0 };
  const outlineText = () => ({ lettering: { letters: [letter], fontSize: 1 }, width: 2 });
  const { bits } = drawSvg(svg, width, height, { pictures, outlineText });
  // Binary numbers lose their leading zeros: without the padding, 00111100 would come out as
  // 111100 and move to the left.
  return Array.from(bits, (row) =>
    row.toString(2).padStart(8, "0").slice(0, width).replaceAll("1", "#").replaceAll("0", "."),
  );
};

// In the first case, the rect reaches from 1.5 to 5.5. Dot 1 is half covered and turns black, dot
// 5 is too and stays white, so a width of four gives four dots.
test.each([
  [
    "half a dot is a dot",
    '<rect x="1.5" y="1" width="4" height="2"/>',
    ["........", ".####...", ".####...", "........"],
  ],
  [
    "white covers black, and what has no colour covers nothing",
    '<rect width="100%" height="100%"/><rect x="2" width="2" height="2" fill="#fff"/><rect width="1" height="1" fill="none"/>',
    ["##..####", "##..####", "########", "########"],
  ],
  [
    "holes go by the rule of their shape",
    '<path fill-rule="evenodd" d="M0 0H6V4H0ZM2 1h2v2h-2z"/>',
    ["######..", "##..##..", "##..##..", "######.."],
  ],
  [
    "a picture is fitted into its frame, and cut off at it",
    '<svg x="2" width="4" height="4" viewBox="0 0 2 2"><rect x="1" width="9" height="1"/></svg>',
    ["....##..", "....##..", "........", "........"],
  ],
  [
    "quarter turns are exact",
    '<g transform="translate(8 0) rotate(90)"><rect width="1" height="3"/></g>',
    [".....###", "........", "........", "........"],
  ],
  [
    "lines have dashes and ends",
    '<line x1="0" y1="0.5" x2="8" y2="0.5" stroke="black" stroke-dasharray="2, 1"/><line x1="2" y1="2.5" x2="4" y2="2.5" stroke="black" stroke-linecap="square" stroke-width="2"/>',
    ["##.##.##", ".####...", ".####...", "........"],
  ],
  [
    "greys become a pattern",
    '<rect width="8" height="4" fill="gray"/>',
    ["#.#.#.#.", ".#.#.#.#", "#.#.#.#.", ".#.#.#.#"],
  ],
  [
    "what is half clear covers half of the dots, in whatever order it says so",
    '<rect width="4" height="4" fill-opacity="50%" fill="black"/><rect x="4" width="4" height="4"/><rect x="4" width="4" height="4" fill="white" opacity=".5"/><rect width="8" height="4" fill-opacity="0" fill="black"/><rect width="8" height="4" fill="#0000"/>',
    ["#.#..#.#", ".#.##.#.", "#.#..#.#", ".#.##.#."],
  ],
  [
    "texts stand where their line begins, ends, or has its middle",
    '<text x="0" y="2">a</text><text x="5" y="4" text-anchor="middle">b</text>',
    ["##......", "##......", "....##..", "....##.."],
  ],
  [
    "letters are cut off at the edges of their frame",
    '<text x="7" y="1">a</text><svg x="1" width="2" height="4"><text x="1" y="4">b</text></svg>',
    [".......#", "........", "..#.....", "..#....."],
  ],
  [
    "pictures turn with what holds them",
    `<g transform="translate(4 0) rotate(90)"><image width="4" height="4" href="${toPicture(["#.", ".."])}"/></g>`,
    ["..##....", "..##....", "........", "........"],
  ],
])("%s", (_name, content, rows) => {
  expect(draw(content)).toEqual(rows);
});

test("curves and arcs meet where they should", () => {
  const circle = draw('<circle cx="4" cy="4" r="4"/>', 8, 8);
  expect(circle).toEqual([
    "..####..",
    ".######.",
    "########",
    "########",
    "########",
    "########",
    ".######.",
    "..####..",
  ]);
  // Two half circles. The second one has its flags written together: `11-8 0` stands for the flags
  // 1 and 1, then -8 and 0.
  expect(draw('<path d="M0 4A4 4 0 0 1 8 4a4 4 0 11-8 0"/>', 8, 8)).toEqual(circle);
  expect(draw('<rect width="8" height="8" rx="4"/>', 8, 8)).toEqual(circle);
});
