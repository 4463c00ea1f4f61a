/*
 * Splits one word per row and checks the pieces, which the table writes with plain spaces between
 * them, and that the pieces after the first are marked as continuations.
 */
import { expect, test } from "vitest";
import { splitAtLetters } from "./splitAtLetters";
import type { TextWord } from "./words";

test.each([
  ["小麦粉（国内製造）、砂糖", "小 麦 粉 （国 内 製 造）、 砂 糖"],
  ["ショートケーキ", "ショー ト ケー キ"],
  ["カレー粉100g、塩", "カ レー 粉 100g、 塩"],
  ["“有机”大豆(20%)。", "“有 机” 大 豆 (20%)。"],
  ["香料,E330，E331", "香 料,E330， E331"],
  ["時々𠮷野家", "時々 𠮷 野 家"],
  ["が\u3099葛\u{e0100}城", "が\u3099 葛\u{e0100} 城"],
  ["น้ำตาลทราย", "น้ำตาลทราย"],
  ["설탕", "설탕"],
  ["Tomato-soup(hot)", "Tomato-soup(hot)"],
])("a line of %s breaks where people read on", (word, pieces) => {
  const found = splitAtLetters({ word } as TextWord);
  expect(found.map((piece) => piece.word)).toEqual(pieces.split(" "));
  // A word that stays whole comes back without any mark, which the default reads as false.
  expect(found.map(({ isContinuation = false }) => isContinuation)).toEqual(found.map((_, at) => at > 0));
});
